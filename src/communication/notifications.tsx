import { useNavigate, useSearch } from '@tanstack/react-router'
import { useRoutePermission } from '../core/access/permissions.ts'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { useNotificationsListQuery } from '../data/notifications/notifications.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { SegmentedControl } from '../shell/kit/fields/SegmentedControl.tsx'
import { WriteGuardProvider } from '../shell/writes/writeGuard.tsx'
import { Inbox } from './notifications/Inbox.tsx'
import { InboxActions } from './notifications/InboxActions.tsx'
import { SendNotification } from './notifications/SendNotification.tsx'
import './notifications/center.css'

type Tab = 'inbox' | 'broadcast'

export const component = institutePage({ q: '', date: 'all', category: 'all' }, function NotificationCenterPage(page) {
  const { instituteId } = page
  const { tab = 'inbox' }: { tab?: Tab } = useSearch({ strict: false })
  const navigate = useNavigate()
  const items = useNotificationsListQuery(instituteId).data?.items ?? []
  const unread = items.filter((item) => item.unread).length
  // Every user has an inbox, but only some roles may send notifications.
  const maySend = useRoutePermission(useAuth().user, '/notifications') === 'full'
  const isInbox = tab === 'inbox' || !maySend
  const subtitle = isInbox ? 'Mark read / delete notifications' : 'Send broadcasts'
  const openTab = (next: Tab) => void navigate({ to: '/notifications', search: { tab: next } })

  return (
    // Users may always change their own inbox, whatever their other permissions.
    <WriteGuardProvider refusal={null}>
      <AppShell
        eyebrow="Communications"
        title="Notification Center"
        subtitle={subtitle}
        titleActions={
          maySend && (
            <SegmentedControl
              label="Notifications"
              value={tab}
              onChange={openTab}
              options={[
                { value: 'inbox', label: unread > 0 ? `Inbox (${unread})` : 'Inbox' },
                { value: 'broadcast', label: 'Send' },
              ]}
            />
          )
        }
        actions={isInbox && instituteId && <InboxActions instituteId={instituteId} items={items} />}
      >
        {isInbox ? <Inbox {...page} /> : <SendNotification instituteId={instituteId} onSent={() => openTab('inbox')} />}
      </AppShell>
    </WriteGuardProvider>
  )
})
