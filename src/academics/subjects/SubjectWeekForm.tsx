import type { SubjectDetailItem, SubjectDto } from '../../data/academics/subjects.ts'
import { CardForm } from '../../shell/form/CardForm.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { SUBJECT_STATUS_OPTIONS } from './SubjectStatusBadge.tsx'
import { updateSubject } from './subjectWrites.ts'

/** The number of periods per week that is saved when the field is empty. */
const LEAST_PERIODS = 1

export function SubjectWeekForm({ subject }: { subject: SubjectDetailItem }) {
  const form = useForm({
    record: { periodsPerWeek: subject.periodsPerWeek as number | null, status: subject.status as string },
    send: ({ periodsPerWeek, status }) =>
      updateSubject(subject.id, {
        periodsPerWeek: periodsPerWeek === null ? LEAST_PERIODS : periodsPerWeek,
        status: status as SubjectDto['status'] | undefined,
      }),
    changes: ['subjects'],
    done: 'Subject updated',
    failed: 'Failed to update subject',
  })
  const { field, errors, busy } = form
  return (
    <CardForm
      form={form}
      title="Edit subject"
      hint="Update subject details"
      submitLabel={busy ? 'Saving…' : 'Save subject'}
    >
      <Field label="Periods per week" error={errors.periodsPerWeek}>
        <NumberField {...field('periodsPerWeek')} min={1} max={40} placeholder={String(LEAST_PERIODS)} />
      </Field>
      <Field label="Status">
        <Select {...field('status')}>{optionsOf(SUBJECT_STATUS_OPTIONS)}</Select>
      </Field>
    </CardForm>
  )
}
