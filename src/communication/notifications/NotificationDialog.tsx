import { ExternalLink, Trash2 } from 'lucide-react'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { sentenceCase } from '../../core/format/words.ts'
import { NOTIFICATION_CATEGORY_LABELS } from '../../data/notifications/notificationLook.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import { deleteNotification } from '../../data/notifications/notificationWrites.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { isLinkOpen, useOpenAppLink } from '../../shell/links/useOpenAppLink.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'

interface NotificationDialogProps {
  item: AppNotification
  mayWrite: boolean
  markRead: (item: AppNotification) => Promise<void>
  onClose: () => void
}

export function NotificationDialog({ item, mayWrite, markRead, onClose }: NotificationDialogProps) {
  const { id, title, detail, desc, category, time, unread, priority, templateId, createdAt, href } = item
  const openLink = useOpenAppLink()
  const { busy, write } = useWrite('notifications')

  const remove = () =>
    void write(() => deleteNotification(id), {
      done: 'Notification deleted',
      failed: 'Failed to delete notification',
      close: onClose,
    })

  function follow(link: string) {
    void markRead(item)
    onClose()
    openLink(link)
  }

  return (
    <Modal
      open
      size="md"
      title={title}
      subtitle={`${NOTIFICATION_CATEGORY_LABELS[category]} · ${time}`}
      onClose={onClose}
      footer={
        <>
          {mayWrite && (
            <Button type="button" variant="outline" loading={busy} onClick={remove}>
              <Trash2 aria-hidden="true" /> Delete
            </Button>
          )}
          {href && isLinkOpen(href) ? (
            <Button type="button" variant="primary" onClick={() => follow(href)}>
              <ExternalLink aria-hidden="true" /> Open linked page
            </Button>
          ) : (
            <Button type="button" variant="primary" onClick={onClose}>
              Close
            </Button>
          )}
        </>
      }
    >
      <p className="tv-notification-text">{detail || desc}</p>
      <FactList
        isShort
        facts={[
          ['Status', unread ? 'Unread' : 'Read'],
          ['Priority', sentenceCase(priority)],
          ...(templateId ? [['Template', code(templateId)] as const] : []),
          ['Created', shortMoment(createdAt)],
        ]}
      />
    </Modal>
  )
}

const code = (text: string) => <span className="tv-mono">{text}</span>
