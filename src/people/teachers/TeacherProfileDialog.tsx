import { useTransition } from 'react'
import { formatShortDate } from '../../core/format/dates.ts'
import { useTaughtSubjectsQuery } from '../../data/academics/teacherAssignments.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { emailLink, phoneLink } from '../contactLinks.tsx'
import { PersonAvatar } from '../PersonAvatar.tsx'
import { TeacherRoleBadge, TeacherStatusBadge } from './TeacherBadges.tsx'
import { homeroomOf } from './teacherSections.ts'
import { teacherRoleLabel, teacherSubtitle } from './teacherWording.ts'
import { useTeacherChoices } from './useTeacherChoices.ts'

interface TeacherProfileDialogProps {
  teacher: TeacherListItem
  /** Opens the form for editing. The promise is pending while the teacher's record refetches. */
  onEdit: () => Promise<void>
  onReset: () => void
  onDelete: () => void
  onClose: () => void
}

export function TeacherProfileDialog({ teacher, onEdit, onReset, onDelete, onClose }: TeacherProfileDialogProps) {
  const [isOpeningForm, startEditing] = useTransition()
  return (
    <Modal
      open
      onClose={onClose}
      size="lg"
      title="Teacher profile"
      subtitle={teacherSubtitle(teacher)}
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          <WriteButton onClick={onReset}>Reset credentials</WriteButton>
          <WriteButton variant="danger" onClick={onDelete}>
            Delete
          </WriteButton>
          <WriteButton variant="primary" loading={isOpeningForm} onClick={() => startEditing(onEdit)}>
            Edit profile
          </WriteButton>
        </>
      }
    >
      <TeacherProfileView teacher={teacher} />
    </Modal>
  )
}

function TeacherProfileView({ teacher }: { teacher: TeacherListItem }) {
  const { id, instituteId, name, role, status, photoAssetPath, assignedSections } = teacher
  const { sections } = useTeacherChoices(instituteId)
  const { data: taught = [] } = useTaughtSubjectsQuery(instituteId, id, teacher.subjects.length === 0)
  const subjects = teacher.subjects.length > 0 ? teacher.subjects : taught
  return (
    <>
      <div className="tv-teacher-profile__head">
        <PersonAvatar
          kind="teacher"
          personId={id}
          name={name}
          photoAssetPath={photoAssetPath}
          className="tv-teacher-profile__photo"
        />
        <div className="tv-stack tv-stack--tight">
          <p className="tv-teacher-profile__name">{name}</p>
          <div className="tv-row">
            <TeacherRoleBadge role={role} />
            <TeacherStatusBadge status={status} />
          </div>
        </div>
        <dl className="tv-teacher-profile__counts">
          <Count label="Sections" value={assignedSections.length} />
          <Count label="Subjects" value={subjects.length} />
        </dl>
      </div>
      <FactList
        facts={[
          ['Teacher role', teacherRoleLabel(role)],
          ['Email', emailLink(teacher.email)],
          ['Phone', phoneLink(teacher.phone)],
          ['Employee ID', teacher.employeeId],
          ['Joined', teacher.joined],
          ['Date of birth', formatShortDate(teacher.dateOfBirth)],
          ['Portal access', teacher.portalAccess],
          ['Class teacher (homeroom)', homeroomOf(id, sections)?.label],
          ['Qualification', teacher.qualification],
        ]}
      />
      <Chips title="Subjects" texts={subjects} />
      {assignedSections.length > 0 && <Chips title="Assigned sections" texts={assignedSections} mono />}
    </>
  )
}

const Count = ({ label, value }: { label: string; value: number }) => (
  <div className="tv-teacher-profile__count">
    <dt>{label}</dt>
    <dd>{value}</dd>
  </div>
)

const Chips = ({ title, texts, mono = false }: { title: string; texts: string[]; mono?: boolean }) => (
  <section className="tv-stack tv-stack--tight">
    <h3 className="tv-teacher-profile__title">{title}</h3>
    <div className="tv-row">
      {texts.length === 0 && '—'}
      {texts.map((text) => (
        <span key={text} className={`tv-teacher-chip ${mono ? 'tv-mono' : ''}`}>
          {text}
        </span>
      ))}
    </div>
  </section>
)
