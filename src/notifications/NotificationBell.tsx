import { Link } from '@tanstack/react-router'
import { Bell } from 'lucide-react'
import { type MouseEvent, useEffect } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { readText } from '../core/storage.ts'
import { useNotificationsListQuery } from '../data/notifications.ts'

const PATH = '/notifications'

function badgeText(unread: number) {
  if (unread < 10) return String(unread)
  return unread < 100 ? '9+' : '99+'
}

/**
 * Stores the first notices of this device after sign-in. Their texts are large, so they load when the user leaves the
 * tab.
 */
function beginLocalInbox() {
  if (readText('tavrin.admin.notification-center.v1') !== null) return
  const begin = () => {
    import('./localInbox.ts').then(
      ({ readAdminNotifications }) => readAdminNotifications(),
      () => {
        // Tried again on the next start.
      },
    )
  }
  document.addEventListener('visibilitychange', begin, { once: true })
  return () => document.removeEventListener('visibilitychange', begin)
}

interface NotificationBellProps {
  onModuleLinkClick: (path: string, event: MouseEvent<HTMLAnchorElement>) => void
}

export function NotificationBell({ onModuleLinkClick }: NotificationBellProps) {
  const { status, activeInstituteId } = useInstituteContext()
  useEffect(beginLocalInbox, [])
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
