import {
  isImportantNotification,
  NOTIFICATION_CATEGORY_LABELS,
  notificationIcon,
  notificationIconChipClass,
  notificationRowClass,
  notificationTone,
} from '../../data/notifications/notificationLook.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Age } from '../../shell/kit/Age.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'

interface InboxRowProps {
  item: AppNotification
  onOpen: (item: AppNotification) => void
}

export function InboxRow({ item, onOpen }: InboxRowProps) {
  const { title, desc, time, createdAt, category, unread } = item
  const isImportant = isImportantNotification(item)
  const classes = ['tv-inbox-row', notificationRowClass(item), unread && 'tv-inbox-row--unread']
  return (
    <button type="button" className={classes.filter(Boolean).join(' ')} onClick={() => onOpen(item)}>
      <IconChip icon={notificationIcon(item)} className={notificationIconChipClass(item)} />
      <span className="tv-inbox-row__title">
        {unread && <span role="img" aria-label="Unread" className="tv-inbox-row__dot" />}
        <span className="tv-truncate">{title}</span>
        <Badge tone={notificationTone(item)}>{isImportant ? 'Alert' : NOTIFICATION_CATEGORY_LABELS[category]}</Badge>
      </span>
      <span className="tv-inbox-row__text">{desc}</span>
      <span className="tv-inbox-row__end">
        <Age time={createdAt} label={time} />
      </span>
    </button>
  )
}
