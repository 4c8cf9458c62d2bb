import { ConfirmDialog } from '../kit/panels/ConfirmDialog.tsx'

interface LeaveQuestionProps {
  /** The changes are on their way: they may still be refused. */
  isSending?: boolean
  onLeave: () => void
  onStay: () => void
}

/** Before a form with unsaved changes is taken away. */
export function LeaveQuestion({ isSending = false, onLeave, onStay }: LeaveQuestionProps) {
  return (
    <ConfirmDialog
      danger
      title={isSending ? 'Leave while it is being saved?' : 'Leave without saving?'}
      confirmLabel="Leave"
      cancelLabel="Stay"
      onConfirm={onLeave}
      onClose={onStay}
    >
      {isSending
        ? 'Saving takes longer than usual. The page changes by itself once it is done.'
        : 'What you have changed here is not saved yet.'}
    </ConfirmDialog>
  )
}
