import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import {
  approveTransportEnrollment,
  approveTransportRoute,
  approveTransportStop,
  rejectTransportEnrollment,
  rejectTransportRoute,
  rejectTransportStop,
} from './transportApprovals.ts'
import type { TransportReviewItem } from './transportReviewQueue.ts'
import './decision-form.css'

const DECISIONS = {
  route: { approve: approveTransportRoute, reject: rejectTransportRoute },
  stop: { approve: approveTransportStop, reject: rejectTransportStop },
  enrollment: { approve: approveTransportEnrollment, reject: rejectTransportEnrollment },
}

interface DecisionFormProps {
  submission: TransportReviewItem
  /** The name of the submission, such as "Stop: Water Tower". */
  name: string
  /** Height of the reason field. */
  lines?: 1 | 2
  words: {
    approve: string
    approved: string
    approveFailed: string
    placeholder: string
    reasonMissing: string
    rejected: string
    rejectFailed: string
  }
}

/**
 * Approves a driver's submission, or rejects it with a reason. Each form has its own busy state, so others can be
 * decided meanwhile.
 */
export function DecisionForm({ submission, name, lines = 1, words }: DecisionFormProps) {
  const { kind, item } = submission
  const { approve, reject } = DECISIONS[kind] ?? DECISIONS.enrollment
  const { busy, write } = useWrite('transport')
  const form = useForm({
    blank: { reason: '' },
    rules: ({ reason }) => ({ reason: !reason.trim() && words.reasonMissing }),
    send: ({ reason }) => reject(item.id, reason.trim()),
    changes: ['transport'],
    done: words.rejected,
    failed: words.rejectFailed,
  })
  const accept = () => void write(() => approve(item.id), { done: words.approved, failed: words.approveFailed })

  const reason = {
    ...form.field('reason'),
    maxLength: 1000,
    placeholder: words.placeholder,
    disabled: busy || form.busy,
  }

  return (
    <Form form={form} aria-label={name} className="tv-decision">
      <Field label="Reason" error={form.errors.reason} className="tv-decision__reason">
        {lines === 1 ? (
          <TextInput spellCheck {...reason} fieldSize="compact" />
        ) : (
          <TextareaInput {...reason} rows={lines} />
        )}
      </Field>
      <Button type="button" variant="primary" loading={busy} disabled={form.busy} onClick={accept}>
        {words.approve}
      </Button>
      <Button type="submit" variant="outline" loading={form.busy} disabled={busy}>
        Decline
      </Button>
    </Form>
  )
}
