import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import type { CalendarListItem } from '../data/calendar.ts'
import { FormDialog } from '../shell/form/FormDialog.tsx'
import { useForm } from '../shell/form/useForm.ts'
import { Button } from '../shell/kit/Button.tsx'
import { DateField } from '../shell/kit/dates/DateField.tsx'
import { Field } from '../shell/kit/fields/Field.tsx'
import { FormGrid } from '../shell/kit/fields/FormGrid.tsx'
import { Select } from '../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../shell/kit/panels/takeFocus.ts'
import { useWrite } from '../shell/writes/useWrite.ts'
import { blankCalendarDate, calendarDateFields, calendarDateForm, calendarDateRules } from './calendarDateForm.ts'
import { cancelEvent, createEvent, deleteEvent, updateEvent } from './events/eventWrites.ts'

interface CalendarDateDialogProps {
  instituteId: Uuid
  date: DateKey
  /** If missing, a new date is created. */
  entry?: CalendarListItem
  onClose: () => void
}

export function CalendarDateDialog({ instituteId, date, entry, onClose }: CalendarDateDialogProps) {
  const { write } = useWrite('calendar')
  const form = useForm({
    blank: blankCalendarDate(date),
    record: entry && calendarDateForm(entry),
    // If the entry spans several days, its end time may be earlier than its start time.
    rules: (values) => ({ ...calendarDateRules(values), ...(entry?.endDate && { to: false }) }),
    send: (changes, { title, date: startsOn, category }) => {
      const { kind, ...fields } = calendarDateFields(changes, category)
      return entry
        ? updateEvent(entry.id, { ...fields, kind: kind === entry.kind ? undefined : kind })
        : createEvent({ ...fields, kind, title, startsOn, instituteId, source: 'calendar', published: true })
    },
    changes: ['calendar'],
    done: entry ? 'Calendar date updated' : 'Calendar date added',
    failed: entry ? 'Failed to update date' : 'Failed to add date',
    onClose,
  })
  const { values, field, errors } = form

  async function remove({ id }: CalendarListItem) {
    // Cancel first, because families are notified of a cancelled date, but not of a deleted one.
    await cancelEvent(id, { cancellationReason: 'Removed from calendar' })
    await deleteEvent(id)
  }

  return (
    <FormDialog
      form={form}
      title={entry ? 'Edit calendar entry' : 'Add calendar entry'}
      size="md"
      extraAction={
        entry && (
          <Button
            type="button"
            variant="danger"
            disabled={form.busy}
            onClick={() => {
              void write(() => remove(entry), {
                done: 'Calendar date removed',
                failed: 'Failed to remove date',
                refreshAfterFailure: true,
              })
              onClose()
            }}
          >
            Delete
          </Button>
        )
      }
    >
      <Field label="Title" required error={errors.title}>
        <TextInput
          spellCheck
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
    </FormDialog>
  )
}
