import type { FormOf } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/DateField.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'

export const BLANK_YEAR = { label: '', startDate: '', endDate: '' }
type YearForm = typeof BLANK_YEAR

export const yearRules = ({ label, startDate, endDate }: YearForm) => ({
  label: !label.trim() && 'Enter a label.',
  startDate: !startDate && 'Enter the first day.',
  endDate: !endDate ? 'Enter the last day.' : endDate < startDate && 'End date must be on or after start date',
})

export function YearFields({ form: { field, errors } }: { form: FormOf<YearForm> }) {
  return (
    <>
      <Field label="Label" required error={errors.label}>
        <TextInput {...field('label')} placeholder="e.g. 2028-2029" maxLength={100} />
      </Field>
      <FormGrid>
        <Field label="Start date" required error={errors.startDate}>
          <DateField {...field('startDate')} />
        </Field>
        <Field label="End date" required error={errors.endDate}>
          <DateField {...field('endDate')} />
        </Field>
      </FormGrid>
    </>
  )
}
