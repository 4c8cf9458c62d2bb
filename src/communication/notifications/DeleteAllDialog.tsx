import { sendEach } from '../../core/api/sendEach.ts'
import { counted } from '../../core/format/counted.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import { deleteNotification } from '../../data/notifications/notificationWrites.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'

interface DeleteAllDialogProps {
  items: readonly AppNotification[]
  onClose: () => void
}

export function DeleteAllDialog({ items, onClose }: DeleteAllDialogProps) {
  return (
    <ConfirmWriteDialog
      title="Delete all notifications from the center?"
      confirmLabel="Delete all"
      danger
      send={() => sendEach('notifications', items, ({ id }) => deleteNotification(id))}
      changes={['notifications']}
      done="All notifications deleted"
      failed="Failed to delete notifications"
      refreshAfterFailure
      onClose={onClose}
    >
      This deletes {counted(items.length, 'notification')}, including any hidden by your filters.
    </ConfirmWriteDialog>
  )
}
