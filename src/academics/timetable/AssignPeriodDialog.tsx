import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { refreshChanged } from '../../core/query/invalidate.ts'
import { showSlotFirst, type TimetableSlotDto } from '../../data/academics/timetable.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeSelectFocus } from '../../shell/kit/panels/takeFocus.ts'
import { WEEKDAYS, weekdayNumber } from './bellSchedule.ts'
import { findPair, type Pair, type PeriodValues, savePeriodAssignment } from './periodAssignment.ts'
import type { TimetableSectionOption } from './sectionOptions.ts'
import { TeachingFailure } from './TeachingFailure.tsx'
import { type ChosenTeachers, subjectTeacherMap, useSectionTeaching } from './useSectionTeaching.ts'
import type { TimetableCellTarget, Week } from './week.ts'

interface AssignPeriodDialogProps {
  instituteId: Uuid
  sections: readonly TimetableSectionOption[]
  /** The section that is open on the page. */
  sectionId: Uuid
  target: TimetableCellTarget
  /**
   * The preselected subject and teacher: those of the period or, if that teacher has left, the subject's current
   * teacher.
   */
  pair: Pair | undefined
  /** The section's week, for the default times of each period. */
  week: Week | null
  /** Teacher by subject, as chosen on the page. */
  chosenTeachers: ChosenTeachers
  onClose: () => void
}

const DAY_OF_WEEK_OPTIONS = WEEKDAYS.map((day) => ({ value: String(weekdayNumber(day)), label: day }))

const NO_PAIR = 'Select a subject and teacher'

export function AssignPeriodDialog(props: AssignPeriodDialogProps) {
  const { instituteId, sections, target, week, chosenTeachers, onClose } = props
  const { slot } = target
  const isLive = slot?.status === 'active'
  const cache = useQueryClient()
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const sectionOf = ({ sectionId }: PeriodValues) => sections.find(({ id }) => id === sectionId)

  async function send(period: PeriodValues): Promise<TimetableSlotDto | null> {
    const section = sectionOf(period)!
    // The service would refuse the period, but keep the new pair of subject and teacher.
    await refuseClosedYear(section.academicYearId, 'Open the section of the new year instead.')
    try {
      return await savePeriodAssignment(period, { instituteId, section, assignmentId: pair?.id, slot })
    } finally {
      // Refetch even if saving the period failed, because a newly created pair of subject and teacher remains.
      if (!pair) void refreshChanged(cache, { instituteId, changes: ['teachers'] })
    }
  }

  const form = useForm<PeriodValues, TimetableSlotDto | null>({
    blank: {
      sectionId: props.sectionId,
      subjectId: props.pair?.subjectId ?? '',
      teacherId: props.pair?.teacherId ?? '',
      dayOfWeek: String(target.dayOfWeek),
      periodIndex: target.periodIndex,
      startsAt: target.startsAt,
      endsAt: target.endsAt,
      room: slot?.room ?? '',
    },
    rules: (period) => ({
      sectionId: period.sectionId ? !sectionOf(period) && 'Select a valid section' : 'Select a section',
      subjectId: !period.subjectId && NO_PAIR,
      teacherId: period.subjectId && !period.teacherId && NO_PAIR,
      startsAt: !period.startsAt && 'Enter the start time.',
      endsAt: period.endsAt <= period.startsAt && 'End time must be after start time',
    }),
    send,
    changes: ['timetable'],
    // If a colleague has filled the period meanwhile, the refreshed page shows it.
    refreshAfterFailure: true,
    done: (saved) => saved && (slot ? 'Period assignment updated' : 'Subject assigned — publish when ready'),
    failed: slot ? 'Failed to update slot' : 'Failed to assign subject',
    onClose,
    onSaved(saved) {
      if (saved) showSlotFirst(cache, saved)
      onClose()
    },
  })
  const { field, errors, values, change, busy } = form
  const teaching = useSectionTeaching(instituteId, values.sectionId || null)
  const pair = findPair(teaching.assignments, values, slot?.teacherAssignmentId)
  const pairs = teaching.assignments.filter(({ id, status }) => status === 'active' || id === slot?.teacherAssignmentId)
  const cannotChoose = busy || !values.sectionId || teaching.isLoading
  const openSections = sections.filter(({ id, isOver }) => !isOver || id === values.sectionId)
  const isOpenSection = values.sectionId === props.sectionId
  const teacherOf = subjectTeacherMap(teaching.assignments, isOpenSection ? chosenTeachers : {})

  function chooseSubject(subjectId: string) {
    const isThere = teaching.teachers.some(({ value }) => value === values.teacherId)
    change({ subjectId, teacherId: teacherOf.get(subjectId) || (isThere ? values.teacherId : '') })
  }

  function choosePair(id: string) {
    const { subjectId = '', teacherId = '' } = pairs.find((known) => known.id === id) ?? {}
    change({ subjectId, teacherId })
    // Everything is filled in, so focus the save button: Enter saves, and arrow keys then lead to the next cell.
    if (id) document.querySelector<HTMLElement>(`button[form="${form.id}"]`)?.focus()
  }

  function choosePeriod(periodIndex: number) {
    const row = isOpenSection && week?.rows.find(({ period }) => period === periodIndex)
    change({ periodIndex, ...(row && { startsAt: row.start, endsAt: row.end }) })
  }

  return (
    <FormDialog
      form={form}
      size="md"
      title={slot ? 'Edit period assignment' : 'Assign subject for period'}
      subtitle={
        isLive
          ? 'Published — students and teachers see changes immediately'
          : 'Creates a draft period — Publish makes it live for students and teachers'
      }
      submitLabel={slot ? 'Save changes' : 'Assign subject'}
    >
      {teaching.hasFailed && <TeachingFailure teaching={teaching} />}
      <FormGrid>
        <Field className="tv-period-form__line" label="Section" error={errors.sectionId}>
          <Select
            value={values.sectionId}
            disabled={busy || slot !== undefined}
            onChange={({ target: { value } }) => change({ sectionId: value, subjectId: '', teacherId: '' })}
          >
            <option value="">Select section</option>
            {optionsOf(openSections.map(({ id, label }) => ({ value: id, label })))}
          </Select>
        </Field>
        {pairs.length > 0 && (
          <div ref={takeSelectFocus} className="tv-period-form__line">
            <Field label="Existing assignment" hint="Optional — or pick subject + teacher below">
              <Select
                value={pair?.id ?? ''}
                disabled={cannotChoose}
                onChange={({ target: { value } }) => choosePair(value)}
              >
                <option value="">Create from subject + teacher</option>
                {optionsOf(pairs.map(({ id, label }) => ({ value: id, label })))}
              </Select>
            </Field>
          </div>
        )}
        <Field label="Subject" required error={errors.subjectId}>
          <Select
            value={values.subjectId}
            disabled={cannotChoose}
            onChange={({ target }) => chooseSubject(target.value)}
          >
            <option value="">Select subject</option>
            {optionsOf(teaching.subjects)}
          </Select>
        </Field>
        <Field label="Teacher" required error={errors.teacherId}>
          <Select {...field('teacherId')} disabled={cannotChoose}>
            <option value="">Select teacher</option>
            {optionsOf(teaching.teachers)}
          </Select>
        </Field>
        {!cannotChoose && !teaching.hasFailed && teaching.subjects.length === 0 && (
          <p className="tv-muted tv-text-small">No subjects found — create subjects first, then assign them here.</p>
        )}
        {!cannotChoose && !teaching.hasFailed && teaching.teachers.length === 0 && (
          <p className="tv-muted tv-text-small">No teachers found — onboard teachers first.</p>
        )}
        <Field label="Day">
          <Select {...field('dayOfWeek')} disabled={busy}>
            {optionsOf(DAY_OF_WEEK_OPTIONS)}
          </Select>
        </Field>
        <Field label="Period index">
          <NumberField
            min={1}
            value={values.periodIndex}
            disabled={busy}
            onChange={({ target: { value } }) => choosePeriod(value ?? 1)}
          />
        </Field>
        <Field label="Starts at" error={errors.startsAt}>
          <TextInput {...field('startsAt')} type="time" disabled={busy} />
        </Field>
        <Field label="Ends at" error={errors.endsAt}>
          <TextInput {...field('endsAt')} type="time" disabled={busy} />
        </Field>
        <Field label="Room">
          <TextInput {...field('room')} placeholder="Optional" maxLength={100} disabled={busy} />
        </Field>
      </FormGrid>
      {values.subjectId && values.teacherId && !pair && !teaching.isLoading && (
        <p className="tv-muted tv-text-small">
          The teacher is not assigned to this subject here yet. Saving assigns them, which cannot be taken back.
        </p>
      )}
      {!isLive && (
        <p className="tv-muted tv-text-small">New periods stay draft until you click Publish on this section.</p>
      )}
    </FormDialog>
  )
}
