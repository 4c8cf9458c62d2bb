import { useRouter } from '@tanstack/react-router'
import { useCallback } from 'react'
import { openSafeAppDeepLink } from '../core/alerts/deepLinks.ts'
import { isPageOpen } from '../core/openPages.ts'

/**
 * Follows a link of a notification: a whole address with search and hash, not only a route's path. Whom the page is
 * closed to reads the notification in the inbox.
 */
export function useOpenAppLink() {
  const router = useRouter()
  return useCallback(
    (link: string) =>
      openSafeAppDeepLink(
        link,
        (href) => void router.navigate({ href: isLinkOpen(href) ? href : '/notifications?tab=inbox' }),
      ),
    [router],
  )
}

export const isLinkOpen = (href: string) => isPageOpen(href.replace(/[?#].*/, ''))
