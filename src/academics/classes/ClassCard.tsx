import type { CSSProperties } from 'react'
import type { ClassSectionListItem } from '../../data/classes/classes.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'

interface ClassCardProps {
  section: ClassSectionListItem
  /** Null while loading. */
  students: number | null
  /** The institute's title for the teacher who leads a section. */
  teacherTitle: string
  /** The year has ended, so the card does not show how full the section is. */
  isOver: boolean
}

export function ClassCard({ section, students, teacherTitle, isOver }: ClassCardProps) {
  const { id, name, room, teacher, capacity, sectionStatus } = section
  const hasRoom = room !== '—'
  const isClosed = sectionStatus === 'inactive'
  const isFilling = capacity > 0 && !isOver && !isClosed
  const isFull = isFilling && students !== null && students >= capacity
  return (
    <li className="tv-record-card tv-class-card">
      <div className="tv-row tv-row--between tv-row--nowrap tv-row--top">
        <h3 className="tv-grow tv-class-card__name">{name}</h3>
        {isClosed && <Badge>Inactive</Badge>}
        {isFilling && students !== null && (
          <Badge tone={isFull ? 'warning' : 'neutral'}>{isFull ? 'Full' : 'Open'}</Badge>
        )}
      </div>
      <dl className="tv-class-card__facts">
        <dt>{teacherTitle}</dt>
        <dd className="tv-grow tv-truncate" title={teacherTitle}>
          {teacher}
        </dd>
        <dt>Room</dt>
        <dd>{hasRoom && `Room ${room}`}</dd>
        <dt>Capacity</dt>
        <dd className="tv-number">
          {!isOver && `${students ?? '—'} / `}
          {capacity}
        </dd>
      </dl>
      {isFilling && (
        <div
          className={isFull ? 'tv-class-card__bar tv-class-card__bar--full' : 'tv-class-card__bar'}
          style={{ '--tv-class-fill': `${Math.min(100, (100 * (students ?? 0)) / capacity)}%` } as CSSProperties}
        />
      )}
      <div className="tv-record-card__actions">
        {/* The clickable area of this link is the whole card. The link to the timetable lies above it. */}
        <ButtonLink
          to="/classes/$id"
          params={{ id }}
          state={{ fromList: true }}
          size="sm"
          variant="ghost"
          className="tv-covers"
          aria-label={`View class ${name}`}
        >
          View class
        </ButtonLink>
        <PageButtonLink
          to="/timetable"
          search={{ id }}
          size="sm"
          variant="ghost"
          className="tv-class-card__timetable"
          aria-label={`Timetable of ${name}`}
        >
          Timetable
        </PageButtonLink>
      </div>
    </li>
  )
}
