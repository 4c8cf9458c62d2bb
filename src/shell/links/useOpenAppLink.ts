import { useRouter } from '@tanstack/react-router'
import { useCallback } from 'react'
import { isPageOpen } from '../../core/pages/openPages.ts'
import { isAdminPage } from '../../core/pages/pageLabels.ts'
import { openSafeAppDeepLink } from '../../core/push/deepLinks.ts'

/**
 * Returns a function that follows the link of a notification: a whole URL with search and hash, not only a route's
 * path. If the page is closed to the user, the inbox opens instead.
 */
export function useOpenAppLink() {
  const router = useRouter()
  return useCallback(
    (link: string) =>
      openSafeAppDeepLink(link, (href) => {
        // Notifications are written for several applications. If only another application has the linked page, open the
        // module that the page would belong to.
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
