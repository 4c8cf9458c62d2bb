import { useNavigate, useSearch } from '@tanstack/react-router'
import { useNotificationsListQuery } from '../data/notifications.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { SegmentedControl } from '../shell/kit/SegmentedControl.tsx'
import { WriteGuardProvider } from '../shell/writeGuard.tsx'
import { Inbox } from './center/Inbox.tsx'
import { InboxActions } from './center/InboxActions.tsx'
import { SendNotification } from './center/SendNotification.tsx'
import './center/center.css'

const TITLE = 'Notification Center'

type Tab = 'inbox' | 'broadcast'

export const component = institutePage({ q: '', date: 'all', category: 'all' }, function NotificationCenterPage(page) {
  const { instituteId } = page
  const { tab = 'inbox' }: { tab?: Tab } = useSearch({ strict: false })
  const navigate = useNavigate()
  const items = useNotificationsListQuery(instituteId).data?.items ?? []
  const unread = items.filter((item) => item.unread).length
  const isInbox = tab === 'inbox'
  const subtitle = isInbox ? 'Mark read / delete notifications' : 'Send broadcasts'
  const openTab = (next: Tab) => void navigate({ to: '/notifications', search: { tab: next } })

  return (
    // Everybody keeps their own inbox, whatever else they may change. Who may send, the service decides.
    <WriteGuardProvider refusal={null}>
      <AppShell
        title={TITLE}
        actions={isInbox && instituteId && <InboxActions instituteId={instituteId} items={items} />}
      >
        <ModuleHero compact eyebrow="Communications" title={TITLE} subtitle={subtitle} />
        <SegmentedControl
          label="Notifications"
          value={tab}
          onChange={openTab}
          options={[
            { value: 'inbox', label: unread > 0 ? `Inbox (${unread})` : 'Inbox' },
            { value: 'broadcast', label: 'Send' },
          ]}
        />
        {isInbox ? <Inbox {...page} /> : <SendNotification instituteId={instituteId} onSent={() => openTab('inbox')} />}
      </AppShell>
    </WriteGuardProvider>
  )
})
