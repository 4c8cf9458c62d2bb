import type { EventListItem } from '../../data/events.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { cancelEvent, deleteEvent } from './eventWrites.ts'

interface RemoveEventDialogProps {
  event: EventListItem
  onClose: () => void
}

/** Cancels a published event, so that its recipients are notified. A draft is just deleted. */
export function RemoveEventDialog({ event, onClose }: RemoveEventDialogProps) {
  if (event.published) return <CancelEventDialog event={event} onClose={onClose} />
  return (
    <ConfirmWriteDialog
      title={`Delete "${event.title}"?`}
      confirmLabel="Delete"
      danger
      send={() => deleteEvent(event.id)}
      changes={['events']}
      done="Event removed"
      failed="Failed to delete event"
      onClose={onClose}
    >
      This draft was never published, so no one will be notified.
    </ConfirmWriteDialog>
  )
}

function CancelEventDialog({ event, onClose }: RemoveEventDialogProps) {
  const form = useForm({
    blank: { cancellationReason: '' },
    send: ({ cancellationReason }) => cancelEvent(event.id, { cancellationReason: cancellationReason.trim() }),
    changes: ['events'],
    done: 'Event cancelled — recipients notified',
    failed: 'Failed to cancel event',
    onClose,
  })
  return (
    <FormDialog
      form={form}
      size="sm"
      title={`Call off "${event.title}"?`}
      subtitle={`${event.date} · ${event.audience}`}
      submitLabel="Call off event"
      danger
    >
      <Field label="Cancellation reason" hint="Shown to recipients">
        <TextareaInput {...form.field('cancellationReason')} ref={takeFocus} rows={3} />
      </Field>
    </FormDialog>
  )
}
