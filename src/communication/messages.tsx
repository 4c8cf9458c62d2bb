import { useNavigate } from '@tanstack/react-router'
import { Mail, PenLine } from 'lucide-react'
import { useState } from 'react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import type { MessageThread } from '../data/notifications/messages.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { ComposeDialog } from './messages/ComposeDialog.tsx'
import { ThreadList } from './messages/ThreadList.tsx'
import { ThreadPane } from './messages/ThreadPane.tsx'
import { ThreadsSkeleton } from './messages/ThreadSkeletons.tsx'
import { useThreads } from './messages/useThreads.ts'
import './messages/messages.css'

export const component = institutePage({ thread: '' }, function MessagesPage({ instituteId, filters }) {
  const { threads, senderName } = useThreads(instituteId)
  const open = threads.items.find(({ id }) => id === filters.thread)
  const navigate = useNavigate()
  const [isComposing, setIsComposing] = useState(false)
  const show = ({ id }: MessageThread) =>
    void navigate({
      to: '/messages',
      search: { thread: id },
      replace: open !== undefined,
      state: { fromList: true },
    })
  const compose = instituteId && (
    <WriteButton variant="primary" onClick={() => setIsComposing(true)}>
      <PenLine aria-hidden="true" /> Compose
    </WriteButton>
  )

  return (
    <AppShell
      eyebrow="Communications"
      title={MODULE_LABELS.messages}
      subtitle="Staff oversight inbox · direct and class group threads"
      actions={(threads.status === 'ready' || threads.status === 'loading') && compose}
      // On phones, an open conversation fills the page.
      mobileActions={!open && compose}
    >
      <Card className={`tv-messages ${open ? 'tv-messages--open' : ''}`}>
        <ListPanel
          list={threads}
          things="messages"
          texts={{
            needsInstitute: 'Select an institute to view message threads.',
            error: 'Unable to load messages',
            forbidden: 'Unable to load messages',
          }}
          skeleton={<ThreadsSkeleton />}
          empty={{
            icon: <Mail />,
            title: 'No message threads yet',
            hint: 'Compose a message or wait for teachers and parents to start conversations in Harbelle.',
            action: compose,
          }}
        >
          {(rows) => (
            <div className="tv-messages__panes">
              <ThreadList threads={rows} isOpen={open !== undefined} />
              {open && instituteId ? (
                <ThreadPane key={open.id} instituteId={instituteId} thread={open} senderName={senderName} />
              ) : (
                <div className="tv-thread tv-thread--none">
                  <EmptyState icon={<Mail />} title="Select a thread to read and reply" />
                </div>
              )}
            </div>
          )}
        </ListPanel>
      </Card>
      {instituteId && isComposing && (
        <ComposeDialog instituteId={instituteId} onClose={() => setIsComposing(false)} onCreated={show} />
      )}
    </AppShell>
  )
})
