import { ConfirmDialog } from '../kit/panels/ConfirmDialog.tsx'

interface LeaveQuestionProps {
  /** The changes are being sent, and may still be refused. */
  isSending?: boolean
  onLeave: () => void
  onStay: () => void
}

/** Asks before the user leaves a form with unsaved changes. */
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
