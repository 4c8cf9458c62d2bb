import { type LinkProps, useRouter } from '@tanstack/react-router'
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { ButtonLink } from '../kit/ButtonLink.tsx'

declare module '@tanstack/react-router' {
  interface HistoryState {
    /** The record was opened from its list, so the previous page in the history is that list. */
    fromList?: boolean
  }
}

type ListLink = Pick<LinkProps, 'to' | 'search'>

/**
 * The first of a record's actions. Returns to the list as the user left it: with its filters, its page and the row that
 * was opened.
 */
export function BackToList({ children, ...list }: ListLink & { children: ReactNode }) {
  const { history } = useRouter()
  return (
    <ButtonLink
      {...list}
      variant="outline"
      onClick={(event) => {
        const opensTab = event.ctrlKey || event.metaKey || event.shiftKey
        if (opensTab || !history.location.state.fromList) return
        event.preventDefault()
        history.back()
      }}
    >
      <ArrowLeft aria-hidden="true" /> {children}
    </ButtonLink>
  )
}

/**
 * Returns a function that goes back to the list after the record is deleted. Its promise resolves once the list is
 * loaded.
 */
export function useLeaveDeleted(list: ListLink) {
  const router = useRouter()
  return async () => {
    if (!router.history.location.state.fromList) return router.navigate({ ...list, replace: true })
    const arrived = new Promise<void>((resolve) => {
      const unsubscribe = router.subscribe('onResolved', () => {
        unsubscribe()
        resolve()
      })
    })
    // The confirmation dialog is still open. Without this, going back would only close it.
    router.history.back({ ignoreBlocker: true })
    return arrived
  }
}
