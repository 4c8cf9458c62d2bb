import { useBlocker } from '@tanstack/react-router'
import { ConfirmDialog } from './kit/ConfirmDialog.tsx'
import { setNavDirection } from './transitions/direction.ts'

/** Render it inside a form on a page once something is typed there: whoever is about to lose that is asked first. */
export function LeaveWarning() {
  const leaving = useBlocker({ shouldBlockFn: () => true, withResolver: true })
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
