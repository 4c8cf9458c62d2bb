import { Clock, DoorOpen, User } from 'lucide-react'
import type { CSSProperties } from 'react'
import { Badge } from '../../shell/kit/Badge.tsx'
import { subjectAccent } from './subjectColors.ts'

export interface PeriodCardRow {
  id: string
  /** "P2" */
  label: string
  time: string
  subject?: string
  teacher?: string
  room?: string | null
  isDraft?: boolean
  isBreak?: boolean
  /** Shown instead of the subject when the period is free. */
  emptyText?: string
  onOpen?: () => void
}

interface PeriodCardListProps {
  rows: readonly PeriodCardRow[]
  emptyMessage: string
}

/** The periods of one day. */
export function PeriodCardList({ rows, emptyMessage }: PeriodCardListProps) {
  if (rows.length === 0) return <p className="tv-timetable-none">{emptyMessage}</p>
  return (
    <ol className="tv-period-cards">
      {rows.map((row, index) => (
        <li key={row.id} style={accentStyle(row)}>
          {row.onOpen ? (
            <button type="button" className="tv-period-card" onClick={row.onOpen}>
              <CardContent row={row} place={index + 1} />
            </button>
          ) : (
            <div className="tv-period-card">
              <CardContent row={row} place={index + 1} />
            </div>
          )}
        </li>
      ))}
    </ol>
  )
}

function accentStyle({ subject, isBreak }: PeriodCardRow) {
  const { primary, surface, chip, border } = subjectAccent((!isBreak && subject) || null)
  return {
    '--tv-period': primary,
    '--tv-period-surface': surface,
    '--tv-period-chip': chip,
    '--tv-period-border': border,
  } as CSSProperties
}

function CardContent({ row, place }: { row: PeriodCardRow; place: number }) {
  const { label, time, subject, teacher, room, emptyText, isDraft, isBreak } = row
  return (
    <>
      <span className="tv-period-card__place">{place}</span>
      <span className="tv-period-card__text">
        <span className="tv-row">
          <span className="tv-period-card__subject">{subject ?? emptyText}</span>
          {!isBreak && <span className="tv-period-card__label">{label}</span>}
          {isDraft && <Badge tone="warning">Draft</Badge>}
        </span>
        <span className="tv-period-card__facts">
          <span>
            <Clock aria-hidden="true" /> {time}
          </span>
          {teacher && (
            <span>
              <User aria-hidden="true" /> {teacher}
            </span>
          )}
          {room && (
            <span>
              <DoorOpen aria-hidden="true" /> {room}
            </span>
          )}
        </span>
      </span>
    </>
  )
}
