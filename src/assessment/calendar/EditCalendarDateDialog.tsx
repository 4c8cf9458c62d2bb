import type { CalendarListItem } from '../../data/calendar.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { cancelEvent, deleteEvent, updateEvent } from '../eventWrites.ts'
import { CalendarDateFields } from './CalendarDateFields.tsx'
import { calendarDateFields, calendarDateForm, calendarDateRules } from './calendarDateForm.ts'

interface EditCalendarDateDialogProps {
  entry: CalendarListItem
  onClose: () => void
}

export function EditCalendarDateDialog({ entry, onClose }: EditCalendarDateDialogProps) {
  const { write } = useWrite('events')
  const form = useForm({
    record: calendarDateForm(entry),
    // Over several days the end may be earlier on its day than the start was.
    rules: (values) => ({ ...calendarDateRules(values), ...(entry.endDate && { to: false }) }),
    send: (changes, { category }) => {
      const { kind, ...fields } = calendarDateFields(changes, category)
      return updateEvent(entry.id, { ...fields, kind: kind === entry.kind ? undefined : kind })
    },
    changes: ['events'],
    done: 'Calendar date updated',
    failed: 'Failed to update date',
    onClose,
  })

  async function remove() {
    // Only a cancelled date tells families that it is off.
    await cancelEvent(entry.id, { cancellationReason: 'Removed from calendar' })
    await deleteEvent(entry.id)
  }

  return (
    <FormDialog
      form={form}
      title="Edit calendar entry"
      size="md"
      extraAction={
        <Button
          type="button"
          variant="danger"
          disabled={form.busy}
          onClick={() => {
            void write(remove, { done: 'Calendar date removed', failed: 'Failed to remove date', hasSteps: true })
            onClose()
          }}
        >
          Delete
        </Button>
      }
    >
      <CalendarDateFields form={form} />
    </FormDialog>
  )
}
