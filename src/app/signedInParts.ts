import { lazyPage } from '../shell/lazyPage.tsx'
import type { pages } from './pages.ts'

// What only signed-in users need. Visitors never load it; a start with a stored user asks for it at once.

export const UserSession = lazyPage<{ userId: string }>(() => import('./UserSession.tsx'))
export const AdminChrome = lazyPage(() => import('./chrome/AdminChrome.tsx'))
/** Visitors are led to the welcome page instead. */
export const NotFoundPage = lazyPage(() => import('./NotFoundPage.tsx'))

/** Visitors don't even load the list of these pages' files. The name is for the browser's tools. */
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
