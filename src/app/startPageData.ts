import { loadAdminSession } from '../core/auth/session.ts'
import { listStaffLoginInstitutes } from '../core/auth/staffSignIn.ts'
import { isDeviceOnline } from '../core/online.ts'
import { importPageData } from './signedInParts.ts'

interface Destination {
  location: { pathname: string; searchStr?: string }
}

/** For the router, before a visit and when somebody is about to make one. Never holds up the page. */
export function startPageData({ location }: Destination): void {
  const ignore = () => {
    // The page fetches the same files and says so when they cannot be had.
  }
  if (location.pathname === '/login') return void listStaffLoginInstitutes().catch(ignore)
  if (!isDeviceOnline() || !loadAdminSession()) return
  importPageData()
    .then(({ loadPageData }) => loadPageData(location.pathname, Boolean(location.searchStr)))
    .catch(ignore)
}
