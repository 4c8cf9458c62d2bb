import { useQueryClient } from '@tanstack/react-query'
import { CheckCheck, Trash2 } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import {
  markAllNotificationsRead,
  markAllNotificationsReadInCache,
} from '../../data/notifications/notificationWrites.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { DeleteAllDialog } from './DeleteAllDialog.tsx'

interface InboxActionsProps {
  instituteId: Uuid
  /** The whole inbox, regardless of the filters. */
  items: readonly AppNotification[]
}

export function InboxActions({ instituteId, items }: InboxActionsProps) {
  const cache = useQueryClient()
  const { busy, write } = useWrite('notifications')
  const [isDeleting, setIsDeleting] = useState(false)

  async function markAll() {
    await markAllNotificationsReadInCache(cache, instituteId)
    await markAllNotificationsRead(instituteId)
  }

  return (
    <>
      <Button
        type="button"
        loading={busy}
        disabled={!items.some(({ unread }) => unread)}
        onClick={() =>
          void write(markAll, {
            done: 'All notifications marked read',
            failed: 'Failed to mark notifications read',
            // After a failure, show the notifications as unread again.
            refreshAfterFailure: true,
          })
        }
      >
        <CheckCheck aria-hidden="true" /> Mark all read
      </Button>
      <Button type="button" disabled={items.length === 0} onClick={() => setIsDeleting(true)}>
        <Trash2 aria-hidden="true" /> Delete all
      </Button>
      {isDeleting && <DeleteAllDialog items={items} onClose={() => setIsDeleting(false)} />}
    </>
  )
}
