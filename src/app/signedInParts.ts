import { lazyPage } from '../shell/loading/lazyPage.tsx'
import type { pages } from './pages.ts'

// Code that only signed-in users need. Visitors never load it. With a stored user, it loads right at the start.

export const UserSession = lazyPage<{ userId: string }>(() => import('./UserSession.tsx'))
export const AdminChrome = lazyPage(() => import('./chrome/AdminChrome.tsx'))
/** Visitors never see this, because they are redirected to the welcome page. */
export const NotFoundPage = lazyPage(() => import('./NotFoundPage.tsx'))

/**
 * Returns a signed-in page that loads on demand. Even the list of files in `pages.ts` loads only then. `displayName` is
 * for React's developer tools.
 */
export function userPage(name: keyof typeof pages) {
  const page = lazyPage(async () => {
    const files = await import('./pages.ts')
    return files.pages[name]()
  })
  return Object.assign(page, { displayName: name })
}

export const HomePage = userPage('index')

export const importPageData = () => import('./pageData.ts')

export async function loadSignedInParts() {
  await Promise.all([UserSession.preload(), AdminChrome.preload(), NotFoundPage.preload()])
}
