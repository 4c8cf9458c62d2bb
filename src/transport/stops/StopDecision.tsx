import { Check, X } from 'lucide-react'
import { approveTransportStop, rejectTransportStop } from '../../data/transport/transportApprovals.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { WriteButton } from '../../shell/WriteButton.tsx'
import type { StopDialogProps } from './StopDialog.tsx'
import type { StopRow } from './stopRows.ts'

interface StopDecisionProps {
  stop: StopRow
  onDecline: (stop: StopRow) => void
}

/** Publishes a stop that its driver has submitted, or asks for the reason against it. */
export function StopDecision({ stop, onDecline }: StopDecisionProps) {
  const { busy, write } = useWrite('transport')
  return (
    <div className="tv-row tv-row--nowrap">
      <Button
        type="button"
        size="sm"
        title="Publish stop"
        loading={busy}
        onClick={() =>
          void write(() => approveTransportStop(stop.id), { done: 'Stop published', failed: 'Failed to publish stop' })
        }
      >
        {!busy && <Check aria-hidden="true" />} Publish
      </Button>
      <WriteButton size="sm" variant="ghost" title="Decline stop" disabled={busy} onClick={() => onDecline(stop)}>
        <X aria-hidden="true" /> Decline
      </WriteButton>
    </div>
  )
}

export function DeclineStopDialog({ stop, onClose }: StopDialogProps) {
  const form = useForm({
    blank: { reason: '' },
    rules: ({ reason }) => ({ reason: !reason.trim() && 'Enter a reason to decline' }),
    send: ({ reason }) => rejectTransportStop(stop.id, reason.trim()),
    changes: ['transport'],
    done: 'Stop declined',
    failed: 'Failed to decline stop',
    onClose,
  })
  return (
    <FormDialog form={form} size="sm" title="Decline stop" subtitle={stop.name} submitLabel="Decline" danger>
      <Field label="Reason" required error={form.errors.reason}>
        <TextInput {...form.field('reason')} ref={takeFocus} maxLength={500} placeholder="Why this stop is declined" />
      </Field>
    </FormDialog>
  )
}
