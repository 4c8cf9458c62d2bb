import { useRouter } from '@tanstack/react-router'
import { useCallback } from 'react'
import { openSafeAppDeepLink } from '../core/alerts/deepLinks.ts'

/** Follows a link of a notification: a whole address with search and hash, not only a route's path. */
export function useOpenAppLink() {
  const router = useRouter()
  return useCallback((link: string) => openSafeAppDeepLink(link, (href) => void router.navigate({ href })), [router])
}
