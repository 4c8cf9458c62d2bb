import { ChevronDown } from 'lucide-react'
import { type ReactNode, useMemo, useState } from 'react'
import { isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { findPair } from './periodAssignment.ts'
import type { TimetableSectionOption } from './sectionOptions.ts'
import { createTimetableAssignment } from './timetableWrites.ts'
import type { SectionTeaching } from './useSectionTeaching.ts'

interface SubjectTeacherMapProps {
  instituteId: Uuid
  /** Undefined if the URL names a section that the institute does not have. */
  section: TimetableSectionOption | undefined
  teaching: SectionTeaching
  /** Teacher by subject. */
  teacherOf: ReadonlyMap<Uuid, Uuid>
  onChoose: (subjectId: Uuid, teacherId: Uuid | undefined) => void
  /** Whether the list of subjects is expanded at first, as for a section without periods. */
  startsOpen: boolean
}

export function SubjectTeacherMap(props: SubjectTeacherMapProps) {
  const { teaching, teacherOf, startsOpen } = props
  const [isOpen, setIsOpen] = useState(startsOpen)
  const subjects = teaching.subjects.filter(({ isActive }) => isActive)
  const mapped = subjects.filter(({ value }) => teacherOf.get(value)).length
  // Memoized, because every select on the page uses these options.
  const options = useMemo(
    () => [
      <option key="" value="">
        Teacher…
      </option>,
      ...optionsOf(teaching.teachers),
    ],
    [teaching.teachers],
  )

  return (
    <details className="tv-card tv-teacher-map" open={isOpen} onToggle={(event) => setIsOpen(event.currentTarget.open)}>
      <summary className="tv-card-header">
        <span className="tv-card-header__text">
          <span className="tv-card-header__title">Subject ↔ teacher map</span>
          <span className="tv-card-header__hint">
            Set who teaches each subject first — period assign uses these pairs
          </span>
        </span>
        <span className="tv-row tv-text-small tv-muted tv-number">
          {subjects.length > 0 && `${mapped} of ${subjects.length} mapped`}
          <ChevronDown aria-hidden="true" className="tv-teacher-map__chevron" />
        </span>
      </summary>
      {isOpen && (
        <div className="tv-card-body tv-stack">
          {subjects.length === 0 && !teaching.isLoading && (
            <p className="tv-muted tv-text-small">Create subjects first, then map teachers here.</p>
          )}
          {subjects.length > 0 && (
            <p className="tv-muted tv-text-small">
              Each choice is saved at once and cannot be taken back. If you choose another teacher, both stay assigned.
            </p>
          )}
          <div className="tv-teacher-map__subjects">
            {subjects.map(({ value: subjectId, label }) => (
              <Field key={subjectId} label={label}>
                <TeacherChoice {...props} subjectId={subjectId}>
                  {options}
                </TeacherChoice>
              </Field>
            ))}
          </div>
        </div>
      )}
    </details>
  )
}

interface TeacherChoiceProps extends SubjectTeacherMapProps {
  subjectId: Uuid
  children: ReactNode
}

/** Each select saves on its own, so that the user can go on with the next subject. */
function TeacherChoice({ subjectId, children, ...props }: TeacherChoiceProps) {
  const { instituteId, section, teaching, teacherOf, onChoose } = props
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const toast = useToast()
  const { busy, write } = useWrite('teachers')

  function choose(teacherId: Uuid) {
    // Send nothing: the service keeps the pair of subject and teacher, and the page only stops suggesting it.
    if (!teacherId) return onChoose(subjectId, '')
    if (!section) return toast('Open a section before mapping teachers', 'error')
    const { id: sectionId, academicYearId, classId } = section
    const pair = { subjectId, teacherId }
    async function send() {
      onChoose(subjectId, teacherId)
      // If the year is closed, the choice need not be undone: the page becomes read-only and hides the map.
      await refuseClosedYear(academicYearId, 'Open the section of the new year instead.')
      try {
        await createTimetableAssignment({ instituteId, academicYearId, classId, sectionId, ...pair, status: 'active' })
      } catch (error) {
        if (isQueuedOffline(error)) throw error
        const known = await teaching.readAgain()
        // The service refuses a pair that already exists, although it is what the user wants. Undo the choice only if
        // the pair does not exist.
        if (!known || !findPair(known, pair)) onChoose(subjectId, undefined)
        // If the refetch worked, the map already shows the actual teacher, so no error is needed.
        if (!known) throw error
      }
    }
    void write(send, { done: () => null, failed: 'Failed to save subject ↔ teacher' })
  }

  return (
    <Select
      fieldSize="compact"
      value={teacherOf.get(subjectId) ?? ''}
      disabled={busy}
      onChange={({ target }) => choose(target.value)}
    >
      {children}
    </Select>
  )
}
