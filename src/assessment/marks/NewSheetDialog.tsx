import { useRef, useState } from 'react'
import { isQueuedOffline } from '../../core/api/error.ts'
import { sendFirst } from '../../core/api/sendEach.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { hasMarkParts } from '../../data/assessment/exams.ts'
import { isMarksEntryEditable, useSectionMarksQuery } from '../../data/assessment/marks.ts'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormError } from '../../shell/kit/fields/FormError.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { waitsAsDraft } from '../waitsAsDraft.ts'
import { createMarksEntry, submitMarksEntry, updateMarksEntry } from './marksWrites.ts'
import { ScoreGrid } from './ScoreGrid.tsx'
import { ScoresDialog } from './ScoresDialog.tsx'
import { changedScores, enteredScore, type ScoreValues, totalErrors } from './scoreEntry.ts'
import { useSectionRoster } from './useSectionRoster.ts'
import { useSheetChoices } from './useSheetChoices.ts'

const USUAL_MAX_MARKS = 100

type NewSheetValues = ScoreValues & Record<'examId' | 'sectionId' | 'subjectId' | 'teacherId', string>

type Place = Record<'examId' | 'sectionId' | 'subjectId' | 'teacherId', string | null>

const placeOf = ({ examId, sectionId, subjectId, teacherId }: Place) => [examId, sectionId, subjectId, teacherId].join()

interface NewSheetDialogProps {
  instituteId: Uuid
  onSaved: (isSubmitted: boolean) => void
  onClose: () => void
}

export function NewSheetDialog({ instituteId, onSaved, onClose }: NewSheetDialogProps) {
  const choices = useSheetChoices(instituteId)
  const submits = useRef(false)
  /** The sheet created by an earlier attempt whose submission failed. The service would refuse to create it again. */
  const [made, setMade] = useState<{ id: Uuid; place: string } | null>(null)
  /** A copy of the form's section, because the form's rules need the roster before `form` exists. */
  const [rosterSection, setRosterSection] = useState('')
  const roster = useSectionRoster(instituteId, rosterSection)
  const findExam = (examId: string) => choices.exams.find(({ id }) => id === examId)
  const hasParts = (examId: string) => {
    const exam = findExam(examId)
    return !exam || hasMarkParts(exam)
  }

  const form = useForm<NewSheetValues, unknown>({
    blank: { examId: '', sectionId: '', subjectId: '', teacherId: '', maxMarks: USUAL_MAX_MARKS },
    keptAs: `marks ${instituteId}`,
    rules: (values) => ({
      ...totalErrors(roster.items, values, hasParts(values.examId)),
      examId: !values.examId && 'Select an exam.',
      sectionId: !values.sectionId && 'Select a section.',
      subjectId: !values.subjectId && 'Select a subject.',
      teacherId: !values.teacherId && 'Select a teacher.',
      maxMarks: !values.maxMarks && 'Max marks must be at least 1',
    }),
    send: async (values) => {
      const id = await keepSheet(values)
      if (submits.current) await submitMarksEntry(id)
    },
    changes: ['marks'],
    done: () => {
      if (taken) return 'Scores added to the marks sheet'
      return submits.current ? 'Mark entry created and submitted' : 'Mark entry created'
    },
    failed: 'Failed to create mark entry',
    refreshAfterFailure: true,
    onClose,
    onSaved: () => {
      onSaved(submits.current)
      onClose()
    },
  })
  const { values, errors, field, change } = form
  const { examId, sectionId } = values
  if (sectionId !== rosterSection) setRosterSection(sectionId)
  const exam = findExam(examId)
  const sections = choices.sectionsOf(exam)
  const { data: sheets = [] } = useSectionMarksQuery(instituteId, examId, sectionId)

  const place = placeOf(values)
  // The service refuses a duplicate sheet, so warn before the user enters all scores.
  const taken = sheets.find((sheet) => sheet.id !== made?.id && placeOf(sheet) === place)
  /**
   * The scores entered in this form. If a colleague has already created the sheet, these scores are added to that
   * sheet.
   */
  const typed = changedScores(roster.items, values)
  const mayJoin = taken && typed.length > 0 && isMarksEntryEditable(taken.status)

  async function keepSheet({ subjectId, teacherId, maxMarks, ...entered }: NewSheetValues): Promise<Uuid> {
    const section = sections.find(({ id }) => id === sectionId)
    if (!section || !maxMarks) throw new Error('Select a valid section')
    if (taken) {
      if (!mayJoin) throw new Error('This marks sheet already exists')
      // The user has not seen the scores already in the sheet, so do not submit them.
      submits.current = false
      await updateMarksEntry(taken.id, { scores: typed })
      return taken.id
    }
    // Without the roster, the sheet would lack students or the entered scores.
    if (roster.status !== 'ready' && roster.status !== 'empty')
      throw new Error('The students are still loading. Try again in a moment.')
    const scores = roster.items.map((row) => enteredScore(row, entered, hasParts(examId)))
    if (made?.place === place) {
      const saving = updateMarksEntry(made.id, { maxMarks, scores })
      await (submits.current ? sendFirst(saving) : saving)
      return made.id
    }
    const { academicYearId, classId } = section
    const where = { instituteId, academicYearId, classId, sectionId, examId, subjectId, teacherId }
    const { id } = await createMarksEntry({ ...where, maxMarks, scores }).catch((error: unknown) => {
      if (!submits.current) throw error
      // If the sheet is queued offline, it stays a draft, so `onSaved` shows the drafts.
      submits.current = !isQueuedOffline(error)
      throw waitsAsDraft(error, 'It is a draft until you submit it.')
    })
    setMade({ id, place })
    return id
  }

  function chooseExam(id: string) {
    const next = findExam(id)
    const hasSection = choices.sectionsOf(next).some((section) => section.id === sectionId)
    change({
      examId: id,
      subjectId: '',
      sectionId: hasSection ? sectionId : '',
      maxMarks: next?.totalMarks || values.maxMarks,
    })
  }

  function save(andSubmit: boolean) {
    submits.current = andSubmit
    form.save()
  }

  return (
    <ScoresDialog
      form={form}
      title="New mark entry"
      subtitle="Use real exams, sections, teachers, and enrollments"
      save={save}
    >
      <FormGrid>
        <Field label="Exam" required error={errors.examId}>
          <Select value={examId} onChange={({ target }) => chooseExam(target.value)}>
            <option value="">Select exam</option>
            {optionsOf(choices.exams.map(({ id, name }) => ({ value: id, label: name })))}
          </Select>
        </Field>
        <Field label="Section" required error={errors.sectionId}>
          <Select {...field('sectionId')}>
            <option value="">Select section</option>
            {optionsOf(sections.map(({ id, label }) => ({ value: id, label })))}
          </Select>
        </Field>
        <Field label="Subject" required error={errors.subjectId}>
          <Select {...field('subjectId')} disabled={!exam}>
            <option value="">Select subject</option>
            {optionsOf(choices.subjectsOf(exam))}
          </Select>
        </Field>
        <Field label="Teacher" required error={errors.teacherId}>
          <Select {...field('teacherId')}>
            <option value="">Select teacher</option>
            {optionsOf(choices.teachers)}
          </Select>
        </Field>
        <Field label="Max marks" required error={errors.maxMarks}>
          <NumberField {...field('maxMarks')} min={1} decimals={2} />
        </Field>
      </FormGrid>
      {taken && (
        <FormError>
          This marks sheet already exists.{' '}
          {mayJoin
            ? 'Save draft adds your scores to it.'
            : typed.length > 0
              ? 'It has been submitted, so your scores cannot be added.'
              : 'Close this form and open the sheet to enter its scores.'}
        </FormError>
      )}
      {!sectionId && <p className="tv-text-small tv-muted">Select a section to load enrolled students.</p>}
      {sectionId && roster.status !== 'ready' && (
        <ListPanel
          list={roster}
          things="students"
          texts={{ loading: 'Loading roster…', error: 'Failed to load section enrollments' }}
          empty={{ title: 'No active enrollments for this section.' }}
        />
      )}
      {sectionId && roster.status === 'ready' && (!taken || typed.length > 0) && (
        <ScoreGrid form={form} rows={roster.items} hasParts={hasParts(examId)} />
      )}
    </ScoresDialog>
  )
}
