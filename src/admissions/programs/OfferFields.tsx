import type { FormOf } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import type { OfferForm } from './offerForm.ts'

interface OfferFieldsProps {
  form: Pick<FormOf<OfferForm>, 'field' | 'errors'>
  nameLabel: string
  placeholder: string
}

export function OfferFields({ form: { field, errors }, nameLabel, placeholder }: OfferFieldsProps) {
  return (
    <>
      <Field label={nameLabel} required error={errors.name}>
        <TextInput {...field('name')} ref={takeFocus} maxLength={200} placeholder={placeholder} autoComplete="off" />
      </Field>
      <FormGrid>
        <Field label="Academic year">
          <TextInput {...field('academicYearLabel')} placeholder="2026–27" autoComplete="off" />
        </Field>
        <Field label="Seats available">
          <NumberField {...field('seatsAvailable')} max={100_000} />
        </Field>
        <Field label="Application deadline" hint="Optional">
          <DateField {...field('applicationDeadline')} />
        </Field>
      </FormGrid>
    </>
  )
}
