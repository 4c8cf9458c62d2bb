import type { FormOf } from '../../shell/form/useForm.ts'
import { DateField } from '../../shell/kit/DateField.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import type { CalendarDateForm } from './calendarDateForm.ts'

export function CalendarDateFields({ form: { values, field, errors } }: { form: FormOf<CalendarDateForm> }) {
  return (
    <>
      <Field label="Title" required error={errors.title}>
        <TextInput
          {...field('title')}
          ref={takeFocus}
          placeholder="Diwali holiday / Sports day"
          autoComplete="off"
          maxLength={200}
        />
      </Field>
      <FormGrid>
        <Field label="Date" required error={errors.date}>
          <DateField {...field('date')} />
        </Field>
        <Field label="Category" required hint="Holiday or event">
          <Select {...field('category')}>
            <option value="holiday">Holiday</option>
            <option value="event">Event</option>
          </Select>
        </Field>
      </FormGrid>
      {values.category === 'event' && (
        <FormGrid>
          <Field label="From" hint="Optional" error={errors.from}>
            <TextInput {...field('from')} type="time" />
          </Field>
          <Field label="To" hint="Optional" error={errors.to}>
            <TextInput {...field('to')} type="time" />
          </Field>
        </FormGrid>
      )}
      <Field label="Description" hint="Optional notes" error={errors.description}>
        <TextareaInput {...field('description')} rows={3} placeholder="Details for staff and families" />
      </Field>
    </>
  )
}
