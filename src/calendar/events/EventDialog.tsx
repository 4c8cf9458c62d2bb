import { AudienceClasses } from '../../academics/audience/AudienceClasses.tsx'
import { AudienceSelect } from '../../academics/audience/AudienceSelect.tsx'
import { audienceYear } from '../../academics/audience/audience.ts'
import { useClassSectionAudienceOptions } from '../../academics/audience/useClassSectionAudienceOptions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { EVENT_REMINDER_LABELS, type EventListItem } from '../../data/events.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { DateTimePicker12h } from '../../shell/kit/dates/DateTimePicker12h.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FormGrid } from '../../shell/kit/fields/FormGrid.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { BannerField } from './BannerField.tsx'
import {
  BLANK_EVENT,
  EVENT_REMINDERS,
  EVENT_TYPE_OPTIONS,
  eventDetails,
  eventForm,
  eventKind,
  eventRules,
  eventSchedule,
} from './eventForm.ts'
import { createEvent, updateEvent } from './eventWrites.ts'
import { useBannerUpload } from './useBannerUpload.ts'

interface EventDialogProps {
  instituteId: Uuid
  /** If missing, a new event is created. */
  event: EventListItem | undefined
  onClose: () => void
}

/** A new event is a draft, and is not announced until it is published. */
export function EventDialog({ instituteId, event, onClose }: EventDialogProps) {
  const audience = useClassSectionAudienceOptions(instituteId)
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const uploadBanner = useBannerUpload(instituteId)
  const form = useForm({
    blank: BLANK_EVENT,
    record: event && eventForm(event),
    keptAs: event ? undefined : `event ${instituteId}`,
    rules: eventRules,
    send: async (changes, values) => {
      const schedule = eventSchedule(values, audience.options)
      await refuseClosedYear(audienceYear(schedule, audience.options))
      const fields = { ...eventDetails(changes), ...schedule, bannerAssetPath: await uploadBanner(values) }
      const kind = eventKind(values)
      const isOtherType = changes.type !== undefined || changes.customType !== undefined
      return event
        ? updateEvent(event.id, { ...fields, ...(isOtherType && kind) })
        : createEvent({ ...fields, ...kind, title: values.title, instituteId, source: 'events', published: false })
    },
    changes: ['events', 'storage'],
    done: ({ title }) => `Event "${title}" ${event ? 'updated' : 'scheduled'}`,
    failed: event ? 'Failed to update event' : 'Failed to schedule event',
    onClose,
  })
  const { values, field, errors, change } = form
  return (
    <FormDialog
      form={form}
      title={event ? 'Edit event' : 'Create event'}
      subtitle="Configure schedule, audience and reminders"
      submitLabel={event ? 'Save' : 'Schedule'}
    >
      {event && (
        <p className="tv-text-small tv-muted">
          Currently {event.date}, for {event.audience}. Choose both again, as saving replaces them.
        </p>
      )}
      <Field label="Title" required error={errors.title}>
        <TextInput
          spellCheck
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
            {optionsOf(EVENT_TYPE_OPTIONS)}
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
            {optionsOf(EVENT_REMINDERS.map((value) => ({ value, label: EVENT_REMINDER_LABELS[value] })))}
          </Select>
        </Field>
      </FormGrid>
      <AudienceClasses choice={values} onChange={change} audience={audience} error={errors.sectionKeys} />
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
