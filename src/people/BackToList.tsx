import { useRouter } from '@tanstack/react-router'
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'

declare module '@tanstack/react-router' {
  interface HistoryState {
    /** A record was opened from its list, which is the page before. */
    fromList?: boolean
  }
}

type ListPath = '/students' | '/parents' | '/classes' | '/subjects' | '/exams'

/** Leads to the list as somebody left it: with its filters, its page and the row that was opened. */
export function BackToList({ to, children }: { to: ListPath; children: ReactNode }) {
  const { history } = useRouter()
  return (
    <ButtonLink
      to={to}
      variant="outline"
      size="sm"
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

/** The same after the record is deleted. Resolves on the list. */
export function useLeaveDeleted(to: ListPath) {
  const router = useRouter()
  return async () => {
    if (!router.history.location.state.fromList) return router.navigate({ to, replace: true })
    const arrived = new Promise<void>((resolve) => {
      const unsubscribe = router.subscribe('onResolved', () => {
        unsubscribe()
        resolve()
      })
    })
    // The dialog that has asked is still open, and would take the way back for itself.
    router.history.back({ ignoreBlocker: true })
    return arrived
  }
}
