/*
 * Asks for an optional note, then rejects or ignores one leave request. The form hook holds the
 * note and runs `send`, which passes it to `decide`; this component supplies the request, the
 * outcome and the wording.
 */
import { textOrNull } from '../core/format/textOrNull.ts'
import type { LeaveRequestItem } from '../data/leave.ts'
import { FormDialog } from '../shell/form/FormDialog.tsx'
import { useForm } from '../shell/form/useForm.ts'
import { Field } from '../shell/kit/fields/Field.tsx'
import { TextareaInput } from '../shell/kit/fields/TextareaInput.tsx'
import { takeFocus } from '../shell/kit/panels/takeFocus.ts'
import { leaveDates } from './leaveWords.tsx'
import { useLeaveDecisions } from './useLeaveDecisions.ts'

/**
 * The keys are the outcomes passed to `decide`, and `NotedOutcome` is derived from them, so a new
 * entry here also widens the type that the list and the row buttons use.
 */
const VERBS = { rejected: 'Reject', ignored: 'Ignore' }
export type NotedOutcome = keyof typeof VERBS

interface LeaveDecisionDialogProps {
  request: LeaveRequestItem
  outcome: NotedOutcome
  onClose: () => void
}

export function LeaveDecisionDialog({ request, outcome, onClose }: LeaveDecisionDialogProps) {
  const { decide } = useLeaveDecisions()
  // `keptAs` contains both outcome and request id, so a note typed for rejecting a request is not
  // mixed up with one for ignoring it or for another request.
  const form = useForm({
    blank: { note: '' },
    keptAs: `leave ${outcome} ${request.id}`,
    // Returns the note as it was sent, because `done` builds its message from it: 'Leave rejected
    // with note' for a text, 'Leave rejected' for null.
    send: async ({ note }) => {
      const given = textOrNull(note)
      await decide(request.id, outcome, given)
      return given
    },
    changes: ['leave'],
    done: (note) => `Leave ${outcome}${note ? ' with note' : ''}`,
    failed: 'Failed to decide leave',
    onClose,
  })
  const verb = VERBS[outcome]

  return (
    <FormDialog
      form={form}
      size="md"
      title={`${verb} leave`}
      subtitle={`${request.name} · ${leaveDates(request)}`}
      submitLabel={textOrNull(form.values.note) ? `${verb} with note` : verb}
      danger={outcome === 'rejected'}
    >
      {request.reason && <p className="tv-text-small tv-leave-reason">Reason: {request.reason}</p>}
      <Field label="Description" hint="Optional — you can decide without a message, or type one if you want">
        <TextareaInput
          {...form.field('note')}
          ref={takeFocus}
          rows={3}
          placeholder="Add a note for the teacher, or leave blank…"
        />
      </Field>
    </FormDialog>
  )
}
