import { given } from '../../core/api/changes.ts'
import type { ExamTimetable } from '../../data/assessment/exams.ts'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { timeErrors } from './examTimes.ts'
import { PaperOrder } from './PaperOrder.tsx'
import { PaperTable } from './PaperTable.tsx'
import { editTimetable, inOrderOfDate, reassignPaperSubjects } from './paperEdits.ts'

interface TimetableEditorProps {
  timetable: ExamTimetable
  onClose: () => void
}

/** Focuses the form instead of its first field, because a phone's keyboard would cover the papers. */
const begin = (form: HTMLFormElement | null) => form?.focus({ preventScroll: true })

/** Edits the heading, the times and the days of the subjects. */
export function TimetableEditor({ timetable, onClose }: TimetableEditorProps) {
  const { header, startTime, endTime } = timetable
  const papers = inOrderOfDate(timetable.slots)
  const form = useForm({
    record: { header, startTime, endTime, order: papers },
    rules: timeErrors,
    send: (changes) =>
      editTimetable(timetable, {
        ...changes,
        header: given(changes.header, (text) => text.trim() || header),
      }),
    changes: ['exams'],
    done: 'Timetable updated',
    failed: 'Failed to update timetable',
    staysUntilRefreshed: true,
    onClose,
  })
  const { field, values, errors, change, busy } = form
  const plan = reassignPaperSubjects(papers, values.order).map((paper) => ({
    ...paper,
    // Papers can have their own times. Keep them unless the exam's times are changed.
    startTime: values.startTime === startTime ? paper.startTime : values.startTime,
    endTime: values.endTime === endTime ? paper.endTime : values.endTime,
  }))

  return (
    <Card>
      <Form form={form} ref={begin} tabIndex={-1} aria-label="Edit timetable" className="tv-exam-editor">
        <div className="tv-exam-editor__fields">
          <Field label="Header">
            <TextInput {...field('header')} />
          </Field>
          <Field label="Exam time · from" error={errors.startTime}>
            <TextInput {...field('startTime')} type="time" />
          </Field>
          <Field label="Exam time · to" error={errors.endTime}>
            <TextInput {...field('endTime')} type="time" />
          </Field>
        </div>
        <PaperOrder papers={plan} order={values.order} onChange={(order) => change({ order })} />
        <div className="tv-form-actions">
          <Button type="button" variant="outline" disabled={busy} onClick={() => form.leave()}>
            Cancel
          </Button>
          <Button type="submit" variant="primary" loading={busy}>
            Save
          </Button>
        </div>
      </Form>
      <PaperTable examId={timetable.examId} papers={plan} readOnly note="drag subjects above to change dates" />
    </Card>
  )
}
