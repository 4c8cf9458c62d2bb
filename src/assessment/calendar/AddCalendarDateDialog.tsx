import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { createEvent } from '../eventWrites.ts'
import { CalendarDateFields } from './CalendarDateFields.tsx'
import { blankCalendarDate, calendarDateFields, calendarDateRules } from './calendarDateForm.ts'

interface AddCalendarDateDialogProps {
  instituteId: Uuid
  date: DateKey
  onClose: () => void
}

export function AddCalendarDateDialog({ instituteId, date, onClose }: AddCalendarDateDialogProps) {
  const form = useForm({
    blank: blankCalendarDate(date),
    rules: calendarDateRules,
    send: (values) =>
      createEvent({
        ...calendarDateFields(values, values.category),
        title: values.title,
        startsOn: values.date,
        instituteId,
        source: 'calendar',
        published: true,
      }),
    changes: ['events'],
    done: 'Calendar date added',
    failed: 'Failed to add date',
    onClose,
  })
  return (
    <FormDialog form={form} title="Add calendar entry" size="md">
      <CalendarDateFields form={form} />
    </FormDialog>
  )
}
