import { useCallback } from 'react'
import type { ComplaintListItem, ComplaintViewStatus } from '../data/complaints.ts'
import { VirtualizedDirectoryList } from '../shell/directory/VirtualizedDirectoryList.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { useMovedRows } from '../shell/kit/lists/useMovedRows.ts'
import { SkeletonBlock } from '../shell/kit/SkeletonBlock.tsx'
import { ComplaintCard } from './ComplaintCard.tsx'

const COMPLAINT_KANBAN_COLUMNS: { label: string; holds: ComplaintViewStatus[] }[] = [
  { label: 'Pending', holds: ['pending'] },
  { label: 'Under Review', holds: ['review'] },
  { label: 'Resolved', holds: ['resolved', 'rejected'] },
]

interface ComplaintBoardProps {
  /** Null while loading. */
  complaints: ComplaintListItem[] | null
  openId: string | null
  onOpen: (complaint: ComplaintListItem) => void
}

export function ComplaintBoard({ complaints, openId, onOpen }: ComplaintBoardProps) {
  const renderCard = useCallback(
    (complaint: ComplaintListItem) => (
      <ComplaintCard complaint={complaint} isOpen={complaint.id === openId} onOpen={onOpen} />
    ),
    [openId, onOpen],
  )

  const columns = COMPLAINT_KANBAN_COLUMNS.map(({ label, holds }) => ({
    label,
    cards: complaints?.filter(({ status }) => holds.includes(status)),
  }))
  // On phones the columns are stacked, so a card that leaves one column shifts the cards of the next.
  const board = useMovedRows<HTMLDivElement>(columns.flatMap(({ cards = [] }) => cards.map(({ id }) => id)))

  return (
    <div ref={board} className="tv-kanban-grid">
      {!complaints && (
        <p role="status" className="tv-visually-hidden">
          Loading complaints…
        </p>
      )}
      {columns.map(({ label, cards }) => (
        <Card key={label}>
          <CardHeader title={label} action={<span className="tv-number tv-muted">{cards?.length ?? '…'}</span>} />
          {!cards && <CardsOnTheirWay />}
          {cards?.length === 0 && <p className="tv-kanban-empty">None</p>}
          {cards && cards.length > 0 && (
            <VirtualizedDirectoryList
              label={label}
              items={cards}
              getKey={({ id }) => id}
              estimateRowHeight={92}
              renderRow={renderCard}
              className="tv-kanban-cards"
            />
          )}
        </Card>
      ))}
    </div>
  )
}

const CardsOnTheirWay = () => (
  <div className="tv-kanban-cards">
    <SkeletonBlock className="tv-kanban-skeleton" />
    <SkeletonBlock className="tv-kanban-skeleton" />
    <SkeletonBlock className="tv-kanban-skeleton" />
  </div>
)
