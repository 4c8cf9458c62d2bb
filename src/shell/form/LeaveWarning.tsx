import { useBlocker } from '@tanstack/react-router'
import { useEffect } from 'react'
import { ConfirmDialog } from '../kit/ConfirmDialog.tsx'
import { setNavDirection } from '../transitions/direction.ts'

/** Stands in a form while something is typed there: whoever is about to lose that by leaving the page is asked first. */
export function LeaveWarning() {
  const leaving = useBlocker({ shouldBlockFn: () => true, withResolver: true })
  const { proceed } = leaving
  // Saved while the question stood: nothing is left to lose, and the address has already changed.
  useEffect(() => proceed, [proceed])
  if (leaving.status !== 'blocked') return null
  return (
    <ConfirmDialog
      title="Leave without saving?"
      confirmLabel="Leave"
      cancelLabel="Stay"
      onConfirm={leaving.proceed}
      onClose={() => {
        // The slide to the next module, which a swipe has announced, does not come.
        setNavDirection('none')
        leaving.reset()
      }}
    >
      What you have changed here is not saved yet.
    </ConfirmDialog>
  )
}
