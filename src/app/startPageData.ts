import { loadAdminSession } from '../core/auth/session.ts'
import { listStaffLoginInstitutes } from '../core/auth/staffSignIn.ts'
import { isDeviceOnline } from '../core/online.ts'
import { importPageData } from './signedInParts.ts'

interface Destination {
  location: { pathname: string; searchStr?: string }
}

/** Starts loading a page's data when the router opens or preloads it. Never delays the page. */
export function startPageData({ location }: Destination): void {
  const ignore = () => {
    // Ignore the error, because the page makes the same requests and reports their failure.
  }
  if (location.pathname === '/login') return void listStaffLoginInstitutes().catch(ignore)
  if (!isDeviceOnline() || !loadAdminSession()) return
  importPageData()
    .then(({ loadPageData }) => loadPageData(location.pathname, Boolean(location.searchStr)))
    .catch(ignore)
}
