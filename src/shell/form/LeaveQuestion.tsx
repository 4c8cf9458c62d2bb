import { ConfirmDialog } from '../kit/panels/ConfirmDialog.tsx'

/** Before a form with unsaved changes is taken away. */
export function LeaveQuestion({ onLeave, onStay }: { onLeave: () => void; onStay: () => void }) {
  return (
    <ConfirmDialog
      danger
      title="Leave without saving?"
      confirmLabel="Leave"
      cancelLabel="Stay"
      onConfirm={onLeave}
      onClose={onStay}
    >
      What you have changed here is not saved yet.
    </ConfirmDialog>
  )
}
