import { Link } from '@tanstack/react-router'
import { Bell } from 'lucide-react'
import type { MouseEvent } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useNotificationsListQuery } from '../data/notifications/notifications.ts'

const PATH = '/notifications'

function badgeText(unread: number) {
  if (unread < 10) return String(unread)
  return unread < 100 ? '9+' : '99+'
}

interface NotificationBellProps {
  onModuleLinkClick: (path: string, event: MouseEvent<HTMLAnchorElement>) => void
}

export function NotificationBell({ onModuleLinkClick }: NotificationBellProps) {
  const { status, activeInstituteId } = useInstituteContext()
  const { data } = useNotificationsListQuery(activeInstituteId, status === 'ready')
  const unread = data?.items.filter((item) => item.unread).length ?? 0
  const label = unread > 0 ? `Notifications, ${unread} unread` : 'Notifications'
  return (
    <Link
      to={PATH}
      search={{ tab: 'inbox' }}
      className="tv-icon-button tv-icon-button--md tv-bell"
      aria-label={label}
      title={label}
      onClick={(event) => onModuleLinkClick(PATH, event)}
    >
      <Bell aria-hidden="true" />
      {unread > 0 && (
        // Drawn by the style sheet: as a text, "9+" would contradict the link's name.
        <span className="tv-bell__badge" data-text={badgeText(unread)} />
      )}
    </Link>
  )
}
