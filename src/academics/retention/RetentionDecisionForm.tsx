import { useState } from 'react'
import type { RetentionReviewDto } from '../../data/academics/retention.ts'
import { Form } from '../../shell/form/Form.tsx'
import { useForm } from '../../shell/form/useForm.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { RETENTION_DECISION_OPTIONS, retentionStudentName } from './retentionWording.ts'
import { decideRetentionReview, type RetentionDecision } from './retentionWrites.ts'

interface RetentionDecisionFormProps {
  /** The ticked review, if it is visible. */
  review: RetentionReviewDto | undefined
}

export function RetentionDecisionForm({ review }: RetentionDecisionFormProps) {
  // The decision stays selected for the next review, as it is often the same. Each review needs its own reason.
  const [decision, setDecision] = useState<RetentionDecision>('retain')
  const [extendedUntil, setExtendedUntil] = useState('')
  const form = useForm({
    blank: { reason: '' },
    rules: ({ reason }) => ({ reason: reason.trim().length < 3 && 'Provide a decision reason' }),
    send: ({ reason }) =>
      decideRetentionReview(review!.id, {
        decision,
        reason: reason.trim(),
        extendedUntil: decision === 'extend' && extendedUntil ? extendedUntil : null,
      }),
    changes: ['retention'],
    done: 'Retention decision recorded',
    failed: 'Decision failed',
  })

  return (
    <Form
      form={form}
      aria-label="Retention decision"
      className={`tv-retention__decision ${review ? 'tv-retention__decision--open' : ''}`}
    >
      <p className={review ? 'tv-strong' : 'tv-muted'}>
        {review ? retentionStudentName(review) : 'Select a retention review row'}
      </p>
      <Field label="Decision">
        <Select value={decision} onChange={({ target }) => setDecision(target.value as RetentionDecision)}>
          {optionsOf(RETENTION_DECISION_OPTIONS)}
        </Select>
      </Field>
      {decision === 'extend' && (
        <Field label="Extended until" required>
          <DateField value={extendedUntil} onChange={({ target }) => setExtendedUntil(target.value)} />
        </Field>
      )}
      <Field label="Reason" required error={form.errors.reason}>
        <TextareaInput {...form.field('reason')} placeholder="Decision rationale" />
      </Field>
      <Button type="submit" variant="primary" disabled={!review} loading={form.busy}>
        {form.busy ? 'Saving…' : 'Record decision'}
      </Button>
    </Form>
  )
}
