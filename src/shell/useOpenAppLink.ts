import { useRouter } from '@tanstack/react-router'
import { useCallback } from 'react'
import { openSafeAppDeepLink } from '../core/alerts/deepLinks.ts'
import { isPageOpen } from '../core/openPages.ts'
import { isAdminPage } from '../core/pageLabels.ts'

/**
 * Follows a link of a notification: a whole address with search and hash, not only a route's path. Whom the page is
 * closed to reads the notification in the inbox.
 */
export function useOpenAppLink() {
  const router = useRouter()
  return useCallback(
    (link: string) =>
      openSafeAppDeepLink(link, (href) => {
        // Notices are written for several applications. A page that only another one has stands for its module.
        const [, { '**': unknownRest }, page] = router.getMatchedRoutes(pathOf(href))
        const address = unknownRest ? String(page?.fullPath) : href
        void router.navigate({ href: isLinkOpen(href) ? address : '/notifications?tab=inbox' })
      }),
    [router],
  )
}

const pathOf = (href: string) => href.replace(/[?#].*/, '')

export function isLinkOpen(href: string) {
  const path = pathOf(href)
  return isAdminPage(path) && isPageOpen(path)
}
