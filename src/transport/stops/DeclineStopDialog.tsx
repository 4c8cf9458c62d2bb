import { rejectTransportStop } from '../../data/transport/transportApprovals.ts'
import { FormDialog } from '../../shell/form/FormDialog.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import type { StopDialogProps } from './StopDialog.tsx'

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
        <TextInput
          spellCheck
          {...form.field('reason')}
          ref={takeFocus}
          maxLength={500}
          placeholder="Why this stop is declined"
        />
      </Field>
    </FormDialog>
  )
}
