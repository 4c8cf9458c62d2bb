import type { ReactNode } from 'react'
import { AudienceClasses } from '../../academics/audience/AudienceClasses.tsx'
import { AudienceSelect } from '../../academics/audience/AudienceSelect.tsx'
import { audienceRefusal } from '../../academics/audience/audienceChoice.ts'
import type { AudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import { EVENT_REMINDER_LABELS } from '../../data/events.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import type { FormOf } from '../../shell/form/useForm.ts'
import { DateTimePicker12h } from '../../shell/kit/DateTimePicker12h.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { FormGrid } from '../../shell/kit/FormGrid.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { BannerField } from './BannerField.tsx'
import { EVENT_REMINDERS, EVENT_TYPE_OPTIONS, type EventForm } from './eventForm.ts'

interface EventDialogProps {
  form: FormOf<EventForm>
  audience: AudienceOptions
  title: string
  submitLabel: string
  /** Stands above the fields. */
  children?: ReactNode
}

export function EventDialog({ form, audience, title, submitLabel, children }: EventDialogProps) {
  const { values, field, errors, change } = form
  return (
    <FormDialog
      form={form}
      title={title}
      subtitle="Configure schedule, audience and reminders"
      submitLabel={submitLabel}
      refusal={audienceRefusal(values, audience.options)}
    >
      {children}
      <Field label="Title" required error={errors.title}>
        <TextInput
          {...field('title')}
          ref={takeFocus}
          placeholder="e.g. Founders' Day"
          autoComplete="off"
          maxLength={200}
        />
      </Field>
      <FormGrid>
        <Field label="Event type" required error={errors.type}>
          <Select value={values.type} onChange={({ target }) => change({ type: String(target.value), customType: '' })}>
            <option value="" disabled>
              Select event type
            </option>
            {EVENT_TYPE_OPTIONS.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
            <option value="custom">Custom</option>
          </Select>
        </Field>
        {values.type === 'custom' && (
          <Field
            label="Custom event type"
            required
            hint="e.g. Workshop, Field trip, Orientation"
            error={errors.customType}
          >
            <TextInput {...field('customType')} placeholder="Enter custom event type" />
          </Field>
        )}
      </FormGrid>
      <FormGrid>
        <Field label="Start date and time" required hint="12-hour clock with AM / PM" error={errors.start}>
          <DateTimePicker12h value={values.start} onChange={(start) => change({ start })} />
        </Field>
        <Field label="End date and time" hint="12-hour clock with AM / PM" error={errors.end}>
          <DateTimePicker12h value={values.end} min={values.start} onChange={(end) => change({ end })} />
        </Field>
      </FormGrid>
      <FormGrid>
        <Field label="Audience" required>
          <AudienceSelect choice={values} onChange={change} />
        </Field>
        <Field label="Reminder">
          <Select {...field('reminder')}>
            {EVENT_REMINDERS.map((reminder) => (
              <option key={reminder} value={reminder}>
                {EVENT_REMINDER_LABELS[reminder]}
              </option>
            ))}
          </Select>
        </Field>
      </FormGrid>
      <AudienceClasses choice={values} onChange={change} audience={audience} />
      <Field label="Location" error={errors.location}>
        <TextInput {...field('location')} placeholder="Auditorium A" />
      </Field>
      <Field label="Description" error={errors.description}>
        <TextareaInput {...field('description')} placeholder="Details, agenda, attire…" />
      </Field>
      <BannerField form={form} />
    </FormDialog>
  )
}
