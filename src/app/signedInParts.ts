import type { ReactNode } from 'react'
import { lazyPage } from '../shell/lazyPage.tsx'

// What only signed-in users need. Visitors never load it; a start with a stored user asks for it at once.

export const UserSession = lazyPage<{ userId: string; children: ReactNode }>(() => import('./UserSession.tsx'))
export const AdminChrome = lazyPage(() => import('./chrome/AdminChrome.tsx'))

export const importPageData = () => import('./pageData.ts')

export async function loadSignedInParts() {
  await Promise.all([UserSession.preload(), AdminChrome.preload()])
}
