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
      title={isSending ? 'Leave while saving?' : 'Leave without saving?'}
      confirmLabel="Leave"
      cancelLabel="Stay"
      onConfirm={onLeave}
      onClose={onStay}
    >
      {isSending
        ? 'Saving is taking longer than usual. The page will change automatically when it is done.'
        : 'Your changes have not been saved.'}
    </ConfirmDialog>
  )
}
