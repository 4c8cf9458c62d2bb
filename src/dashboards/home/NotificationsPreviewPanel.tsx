/*
 * Previews the inbox on Home and marks a notification as read when its row is clicked. The panel
 * loads the list once and derives the unread badge, the empty text and the visible rows from it.
 * `HomePanel` handles the loading, failure and empty states around them.
 */
import { Link } from '@tanstack/react-router'
import type { Uuid } from '../../core/api/wireTypes.ts'
import {
  isImportantNotification,
  NOTIFICATION_CATEGORY_LABELS,
  notificationIcon,
  notificationIconChipClass,
  notificationRowClass,
  notificationTone,
} from '../../data/notifications/notificationLook.ts'
import { type AppNotification, useNotificationsListQuery } from '../../data/notifications/notifications.ts'
import { useMarkRead } from '../../data/notifications/useMarkRead.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Age } from '../../shell/kit/Age.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { HomePanel } from './HomePanel.tsx'

const SHOWN = 8
/**
 * Shared by the header link and the rows, so a click on a notification opens the inbox, not the
 * single message. `as const` keeps the literal types that the router's typed links check.
 */
const INBOX = { to: '/notifications', search: { tab: 'inbox' } } as const

export function NotificationsPreviewPanel({ instituteId }: { instituteId: Uuid }) {
  const { data, isPending, isError, refetch } = useNotificationsListQuery(instituteId)
  const markRead = useMarkRead(instituteId)
  const items = data?.items ?? []
  // Counts over all loaded items, not just the visible ones: with 20 loaded and 12 unread, the
  // badge says "12 unread" above 8 rows.
  const unread = items.filter((item) => item.unread).length
  // A failure is reported only when there is no data, so a failed refresh leaves the loaded rows
  // without a warning. After a failed first load `empty` is set too, but `HomePanel` suppresses
  // that text while there is a failure.
  return (
    <HomePanel
      title="Notifications"
      badge={unread > 0 && `${unread} unread`}
      link={{ label: 'View all →', ...INBOX }}
      isLoading={isPending}
      failure={isError && !data && 'Could not load notifications.'}
      onRetry={() => void refetch()}
      empty={items.length === 0 && 'No notifications yet. Inbox updates appear here.'}
    >
      <ul className="tv-home-rows">
        {items.slice(0, SHOWN).map((item) => (
          <li key={item.id}>
            <NotificationLink item={item} onOpen={markRead} />
          </li>
        ))}
      </ul>
    </HomePanel>
  )
}

interface NotificationLinkProps {
  item: AppNotification
  onOpen: (item: AppNotification) => unknown
}

/**
 * The click starts `onOpen` and does not wait for it, so navigation isn't held up. It runs for
 * notifications already read as well.
 */
function NotificationLink({ item, onOpen }: NotificationLinkProps) {
  const { title, desc, time, createdAt, category, unread } = item
  const isImportant = isImportantNotification(item)
  // Holds `false` for read items; the filter before joining keeps that word out of the class name.
  const classes = ['tv-home-row tv-home-notice', unread && 'tv-home-notice--unread', notificationRowClass(item)]
  return (
    <Link {...INBOX} className={classes.filter(Boolean).join(' ')} onClick={() => void onOpen(item)}>
      <IconChip icon={notificationIcon(item)} size="sm" className={notificationIconChipClass(item)} />
      <span className="tv-home-row__title">
        {unread && <span role="img" aria-label="Unread" className="tv-home-notice__dot" />}
        {title}
      </span>
      {desc && <span className="tv-home-row__detail">{desc}</span>}
      <span className="tv-home-notice__end">
        <Badge tone={notificationTone(item)}>{isImportant ? 'Alert' : NOTIFICATION_CATEGORY_LABELS[category]}</Badge>
        <span className="tv-muted">
          <Age time={createdAt} label={time} />
        </span>
      </span>
    </Link>
  )
}
