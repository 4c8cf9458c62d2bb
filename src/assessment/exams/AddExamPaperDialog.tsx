import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import type { ExamTimetable } from '../../data/assessment/exams.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { EXAM_TIMES, timeErrors } from './examTimes.ts'
import { addPaper } from './paperEdits.ts'

interface AddExamPaperDialogProps {
  instituteId: Uuid
  timetable: Pick<ExamTimetable, 'examId' | 'slots' | 'startTime' | 'endTime'>
  onClose: () => void
}

export function AddExamPaperDialog({ instituteId, timetable, onClose }: AddExamPaperDialogProps) {
  const { examId, slots, startTime, endTime } = timetable
  const { data: subjects = [], isError } = useCatalogSubjectsQuery(instituteId)
  const isPlanned = ({ id }: { id: Uuid }) => slots.some(({ subjectId }) => subjectId === id)
  const likely = subjects.find((subject) => !isPlanned(subject)) ?? subjects[0]
  const form = useForm({
    blank: {
      date: '',
      subjectId: likely?.id ?? '',
      startTime: startTime || EXAM_TIMES.startTime,
      endTime: endTime || EXAM_TIMES.endTime,
    },
    rules: (paper) => ({
      date: !paper.date && 'Select a date',
      subjectId: !paper.subjectId && (isError ? 'Subjects could not be loaded' : 'Select a subject'),
      ...timeErrors(paper),
    }),
    send: (paper) =>
      addPaper(examId, {
        subjectId: paper.subjectId,
        paperDate: paper.date,
        startsAt: paper.startTime,
        endsAt: paper.endTime,
        room: null,
      }),
    changes: ['exams'],
    done: 'Paper added to exam schedule',
    failed: 'Failed to add paper',
    onClose,
  })
  const { field, errors } = form

  return (
    <FormDialog form={form} size="lg" title="Add exam paper" submitLabel="Add paper">
      <FormGrid>
        <Field label="Date" required error={errors.date}>
          <DateField {...field('date')} />
        </Field>
        <Field label="Subject" required error={errors.subjectId}>
          <Select {...field('subjectId')}>
            {subjects.length === 0 && <option value="">No subjects</option>}
            {optionsOf(subjects.map(({ id, name, code }) => ({ value: id, label: `${name} (${code})` })))}
          </Select>
        </Field>
        <Field label="Exam time · from" error={errors.startTime}>
          <TextInput {...field('startTime')} type="time" />
        </Field>
        <Field label="Exam time · to" error={errors.endTime}>
          <TextInput {...field('endTime')} type="time" />
        </Field>
      </FormGrid>
    </FormDialog>
  )
}
