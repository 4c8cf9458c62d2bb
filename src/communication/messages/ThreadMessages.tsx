import { MessagesSquare } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { httpStatusOf } from '../../data/loading.ts'
import { type ThreadMessage, threadMessagesPath, useThreadMessagesQuery } from '../../data/notifications/messages.ts'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useWaitingWrites } from '../../shell/offline/useWaitingWrites.ts'
import { markMessageRead } from './messageWrites.ts'
import { useSending } from './sending.ts'
import { MessagesSkeleton } from './ThreadSkeletons.tsx'
import type { SenderName } from './useThreads.ts'

interface ThreadMessagesProps {
  instituteId: Uuid
  threadId: Uuid
  senderName: SenderName
}

export function ThreadMessages({ instituteId, threadId, senderName }: ThreadMessagesProps) {
  const messages = useListRows(useThreadMessagesQuery(instituteId, threadId))
  const waiting = useWaitingMessages(threadId)
  useMarkRead(messages.items, senderName)
  const list = waiting.length > 0 && messages.status === 'empty' ? { ...messages, status: 'ready' as const } : messages

  return (
    // Scrolls from the end, so that the newest message stays in view when another one arrives.
    <div role="log" aria-label="Messages" tabIndex={0} className="tv-thread__messages">
      <ListPanel
        list={list}
        things="messages"
        texts={{ error: 'Unable to load messages' }}
        skeleton={<MessagesSkeleton />}
        empty={{ icon: <MessagesSquare />, title: 'No messages in this thread.' }}
      >
        {(rows) => (
          <ol className="tv-bubbles">
            {rows.map((message) => (
              <Bubble key={message.id} message={message} sender={senderName(message.senderUserId)} />
            ))}
            {waiting.map(({ id, body, fact }) => (
              <li key={id} className="tv-bubble tv-bubble--own tv-bubble--waiting">
                <p className="tv-bubble__text">{body}</p>
                <p className="tv-bubble__fact">{fact}</p>
              </li>
            ))}
          </ol>
        )}
      </ListPanel>
    </div>
  )
}

function Bubble({ message, sender }: { message: ThreadMessage; sender: string | null }) {
  const { body, sentAt, readAt } = message
  return (
    <li className={`tv-bubble ${sender === null ? 'tv-bubble--own' : ''}`}>
      {sender && <p className="tv-bubble__sender">{sender}</p>}
      <p className="tv-bubble__text">{body}</p>
      <p className="tv-bubble__fact">
        <time dateTime={sentAt}>{shortMoment(sentAt)}</time>
        {readAt && ' · read'}
      </p>
    </li>
  )
}

/** Marks received messages as read. Users with read-only access do so too. */
function useMarkRead(messages: readonly ThreadMessage[], senderName: SenderName) {
  const [marked] = useState(() => new Set<Uuid>())
  useEffect(() => {
    const unread = messages.filter(({ id, senderUserId, readAt }) => {
      return !readAt && !marked.has(id) && senderName(senderUserId) !== null
    })
    for (const { id } of unread) {
      marked.add(id)
      markMessageRead(id).catch((error: unknown) => {
        // Retry when the messages are next refreshed, unless the service has refused the request.
        if (httpStatusOf(error) !== 403) marked.delete(id)
      })
    }
  }, [messages, senderName, marked])
}

/** The user's messages that the service has not confirmed yet. */
function useWaitingMessages(threadId: Uuid) {
  const sending = useSending(threadId).map((text) => text.trim())
  const written = useWaitingWrites<ThreadMessage>(({ path }) => path === threadMessagesPath(threadId))
  const waiting = written.toReversed().map(({ id, fields, isOpen }) => {
    return { id, body: fields.body ?? '', fact: isOpen ? 'Not confirmed yet' : 'Not sent yet' }
  })
  return [
    // The message being sent may already be in the offline queue too. Show it only once.
    ...waiting.filter(({ body }) => body !== sending[0]),
    ...sending.map((body, index) => ({ id: `sending ${index}`, body, fact: 'Sending…' })),
  ]
}
