import { useRouter } from '@tanstack/react-router'
import { ArrowLeft } from 'lucide-react'
import { useRef } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { MessageThread, MessageThreadItem } from '../../data/notifications/messages.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { useRoomAboveKeyboard } from '../../shell/kit/panels/useRoomAboveKeyboard.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { updateThread } from './messageWrites.ts'
import { Reply } from './Reply.tsx'
import { ThreadMessages } from './ThreadMessages.tsx'
import type { SenderName } from './useThreads.ts'

interface ThreadPaneProps {
  instituteId: Uuid
  thread: MessageThreadItem
  senderName: SenderName
}

export function ThreadPane({ instituteId, thread, senderName }: ThreadPaneProps) {
  const { id, preview, counterpartLabel, status } = thread
  const pane = useRef<HTMLElement>(null)
  useRoomAboveKeyboard(pane)
  return (
    <section ref={pane} aria-label={preview} className="tv-thread">
      <header className="tv-thread__head">
        <BackToThreads />
        <div className="tv-grow">
          <h2 className="tv-truncate tv-thread__title">{preview}</h2>
          {preview !== counterpartLabel && <p className="tv-truncate tv-text-small tv-muted">{counterpartLabel}</p>}
        </div>
        {status !== 'archived' && <ThreadActions thread={thread} />}
      </header>
      <ThreadMessages instituteId={instituteId} threadId={id} senderName={senderName} />
      {status === 'open' && <Reply instituteId={instituteId} threadId={id} />}
    </section>
  )
}

/** Shown on phones, where the list is hidden while a conversation is open. */
function BackToThreads() {
  const { history, navigate } = useRouter()
  return (
    <IconButton
      label="Back to conversations"
      size="sm"
      className="tv-thread__back"
      onClick={() => {
        if (history.location.state.fromList) history.back()
        else void navigate({ to: '/messages', replace: true })
      }}
    >
      <ArrowLeft />
    </IconButton>
  )
}

function ThreadActions({ thread: { id, status } }: { thread: MessageThread }) {
  const { busy, write } = useWrite('messages')
  const turn = (next: MessageThread['status']) =>
    void write(() => updateThread(id, { status: next }), {
      done: next === 'open' ? 'Thread reopened' : `Thread ${next}`,
      failed: 'Failed to update thread',
    })
  return (
    <div className="tv-btn-group">
      <Button type="button" size="sm" disabled={busy} onClick={() => turn(status === 'open' ? 'closed' : 'open')}>
        {status === 'open' ? 'Close' : 'Reopen'}
      </Button>
      <Button type="button" size="sm" disabled={busy} onClick={() => turn('archived')}>
        Archive
      </Button>
    </div>
  )
}
