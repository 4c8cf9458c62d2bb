import { KeyRound, MessageSquare } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { usePainted } from '../../shell/kit/usePainted.ts'
import { PersonAvatar } from '../PersonAvatar.tsx'
import { TeacherStatusBadge } from './TeacherBadges.tsx'
import { teacherRoleLabel } from './teacherWording.ts'

interface TeacherCardProps {
  teacher: TeacherListItem
  /** Whether the card is below the first screen. It is then rendered after the first paint. */
  isFar: boolean
  onOpen: () => void
  onMessage: () => void
  onReset: () => void
}

const SHOWN_SUBJECTS = 2

export function TeacherCard({ teacher, isFar, onOpen, onMessage, onReset }: TeacherCardProps) {
  const isDrawn = usePainted(!isFar)
  const { id, name, role, status, subjects, classes, photoAssetPath } = teacher
  if (!isDrawn) return <li className="tv-record-card tv-teacher-card" />
  return (
    <li className="tv-record-card tv-teacher-card">
      {/* This button covers the whole card; the photo and the other buttons lie above it. */}
      <button type="button" aria-label={`View ${name} profile`} className="tv-teacher-card__open" onClick={onOpen} />
      <div className="tv-teacher-card__head">
        <PersonAvatar kind="teacher" personId={id} name={name} photoAssetPath={photoAssetPath} />
        <div className="tv-grow">
          <p className="tv-teacher-card__name">
            {name} <span className="tv-teacher-card__identity">{teacher.identityLabel}</span>
          </p>
          <p className="tv-row tv-row--between tv-row--nowrap tv-teacher-card__role">
            {teacherRoleLabel(role)} <TeacherStatusBadge status={status} />
          </p>
        </div>
      </div>
      <div className="tv-row tv-row--nowrap tv-teacher-card__subjects">
        {subjects.slice(0, SHOWN_SUBJECTS).map((subject) => (
          <span key={subject} className="tv-teacher-chip tv-truncate">
            {subject}
          </span>
        ))}
        {subjects.length > SHOWN_SUBJECTS && (
          <span className="tv-teacher-chip">+{subjects.length - SHOWN_SUBJECTS}</span>
        )}
        <span className="tv-teacher-card__classes">{counted(classes, 'class', 'classes')}</span>
      </div>
      <div className="tv-record-card__actions tv-teacher-card__actions">
        <Button type="button" variant="ghost" size="sm" onClick={onMessage}>
          <MessageSquare aria-hidden="true" /> Message
        </Button>
        <Button type="button" variant="ghost" size="sm" onClick={onReset}>
          <KeyRound aria-hidden="true" /> Reset
        </Button>
      </div>
    </li>
  )
}
