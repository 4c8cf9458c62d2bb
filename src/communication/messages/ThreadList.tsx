import { Link } from '@tanstack/react-router'
import { shortMoment } from '../../core/format/dateFormat.ts'
import type { MessageThreadItem } from '../../data/notifications/messages.ts'
import { Badge } from '../../shell/kit/Badge.tsx'

const STATUS_LABELS = { open: 'Open', closed: 'Closed', archived: 'Archived' }

const threadStatusLabel = (status: string) => STATUS_LABELS[status as keyof typeof STATUS_LABELS] ?? 'Archived'

/** The line below a conversation's title: the other person, unless the title names them, and "Group" for a group. */
const factsOf = ({ preview, counterpartLabel, threadKind }: MessageThreadItem) =>
  [preview !== counterpartLabel && counterpartLabel, threadKind === 'group' && 'Group'].filter(Boolean).join(' · ')

interface ThreadListProps {
  threads: readonly MessageThreadItem[]
  /** A conversation is open. */
  isOpen: boolean
}

export function ThreadList({ threads, isOpen }: ThreadListProps) {
  return (
    <nav aria-label="Conversations" className="tv-threads">
      <ul>
        {threads.map((thread) => (
          <li key={thread.id} className="tv-threads__item">
            <Link
              to="/messages"
              search={{ thread: thread.id }}
              // Switching between conversations replaces the history entry, so that one step back leads to the list.
              replace={isOpen}
              state={{ fromList: true }}
              resetScroll={false}
              className="tv-thread-link"
            >
              <span className="tv-thread-link__line">
                <strong className="tv-thread-link__title">{thread.preview}</strong>
                <Badge tone={thread.status === 'open' ? 'info' : 'neutral'}>{threadStatusLabel(thread.status)}</Badge>
              </span>
              <span className="tv-thread-link__line tv-thread-link__facts">
                <span className="tv-truncate">{factsOf(thread)}</span>
                {thread.lastMessageAt && (
                  <time dateTime={thread.lastMessageAt}>{shortMoment(thread.lastMessageAt)}</time>
                )}
              </span>
            </Link>
          </li>
        ))}
      </ul>
    </nav>
  )
}
