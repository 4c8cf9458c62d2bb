/*
 * Collects a rating, a kind, a message and an optional screenshot, and submits them as platform
 * feedback. The outer component swaps between the fields and a thank-you text. The fields report
 * through onSent how the feedback was handled, and that word selects the text. Since the fields
 * are unmounted meanwhile, "Submit another" mounts a new form.
 */
import { CircleCheck } from 'lucide-react'
import { useId, useState } from 'react'
import { formatApiErrorMessage, isQueuedOffline } from '../../core/api/error.ts'
import { FEEDBACK_KIND_OPTIONS, type FeedbackKind, submitPlatformFeedback } from '../../core/feedback.ts'
import type { PreparedAttachment } from '../../core/files/prepareUpload.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { useFormValues } from '../../shell/form/useFormValues.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { FieldGroup } from '../../shell/kit/fields/FieldGroup.tsx'
import { FormError } from '../../shell/kit/fields/FormError.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { AttachmentField } from './AttachmentField.tsx'
import { StarRating } from './StarRating.tsx'
import './feedback.css'

/**
 * Counted without surrounding spaces: ten letters with five spaces around them are still too
 * short.
 */
const FEWEST_LETTERS = 12
/**
 * Counted with surrounding spaces, as the counter below the message shows. Longer input, including
 * pasted text, is cut at this length instead of being reported as an error.
 */
const MOST_LETTERS = 1000

const PLACEHOLDERS: Record<FeedbackKind, string> = {
  bug: 'What went wrong? Steps to reproduce…',
  feature: 'What should we add or improve?',
  experience: 'Tell us about your experience with Tavrin…',
}

/**
 * The keys are the ways a submission can end well. "waiting" is chosen in this form when the
 * request was queued offline; otherwise the mode returned by the submission picks the text.
 */
const THANKS = {
  api: 'Sent to the Tavrin product team — not your school. Our team can review it in Korvo Support.',
  demo: 'Saved locally for this demo session. In API mode it posts to the Tavrin support inbox.',
  waiting: 'Saved on this device. It will be sent to the Tavrin product team when you are back online.',
}

interface ProductFeedbackFormProps {
  source: string
  /** Hides the choice of kind and always sends this one. */
  fixedKind?: FeedbackKind
}

/** Feedback to the makers of the platform. Also available to users with read-only access. */
export function ProductFeedbackForm(props: ProductFeedbackFormProps) {
  const [thanks, setThanks] = useState<string | null>(null)
  // Null means that nothing has been sent yet. The test works because none of the thank-you texts
  // is empty.
  if (!thanks) return <FeedbackFields {...props} onSent={(way) => setThanks(THANKS[way])} />
  return (
    <div role="status">
      <EmptyState
        icon={<CircleCheck />}
        title="Thank you for your feedback"
        hint={thanks}
        action={
          <Button type="button" onClick={() => setThanks(null)}>
            Submit another
          </Button>
        }
      />
    </div>
  )
}

interface FeedbackValues {
  rating: number
  kind: FeedbackKind
  message: string
  screenshot: PreparedAttachment | null
}

interface FeedbackFieldsProps extends ProductFeedbackFormProps {
  onSent: (way: keyof typeof THANKS) => void
}

function FeedbackFields({ source, fixedKind, onSent }: FeedbackFieldsProps) {
  // Given to both the form element and useFormValues, so that the two refer to the same form.
  const id = useId()
  const [busy, setBusy] = useState(false)
  const [failure, setFailure] = useState<string | null>(null)
  // The rating starts at 0, which stands for "not rated" and fails the rule below, so the user has
  // to pick a star.
  const { values, errors, isChanged, change, check, startAgain } = useFormValues<FeedbackValues>({
    id,
    start: { rating: 0, kind: fixedKind ?? 'experience', message: '', screenshot: null },
    rules: ({ rating, message }) => ({
      rating: rating < 1 && 'Please rate your experience (1–5 stars).',
      message: message.trim().length < FEWEST_LETTERS && `Please write at least ${FEWEST_LETTERS} characters.`,
    }),
    busy,
  })
  const { rating, kind, message, screenshot } = values

  // Clears the old failure, checks the rules, then sends. It handles its own errors, so the submit
  // event can ignore the promise.
  async function submit() {
    setFailure(null)
    // A second submit while the first is under way stops here, before it could send the same
    // feedback twice.
    if (busy || !check()) return
    setBusy(true)
    try {
      // Without a screenshot this is null. Spreading null adds nothing, so both screenshot fields
      // are then absent from the call.
      const picture = screenshot && { screenshotFileName: screenshot.fileName, screenshotDataUrl: screenshot.dataUrl }
      const { mode } = await submitPlatformFeedback({ source, kind, rating, message, ...picture })
      // busy stays set on purpose: the thank-you text replaces this component, and the button must
      // not become usable before that.
      onSent(mode)
    } catch (error) {
      // Queued feedback counts as sent. Showing an error would invite the user to submit it again
      // and create a duplicate.
      if (isQueuedOffline(error)) return onSent('waiting')
      setFailure(formatApiErrorMessage(error, 'Failed to submit feedback'))
      // Only a real failure makes the form usable again. The values are not reset, so the user can
      // retry without typing the message anew.
      setBusy(false)
    }
  }

  return (
    <form
      id={id}
      noValidate
      className="tv-feedback"
      data-swipe-nav-ignore
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load a new page.
        event.preventDefault()
        void submit()
      }}
    >
      <p className="tv-muted">
        Feedback goes to <strong className="tv-feedback__maker">Tavrin</strong>, not your school. Use school complaints
        for institute-specific issues.
      </p>
      <StarRating value={rating} error={errors.rating} onChange={(stars) => change({ rating: stars })} />
      {!fixedKind && (
        <FieldGroup label="Type">
          <SegmentedControl
            label="Type"
            value={kind}
            options={FEEDBACK_KIND_OPTIONS}
            onChange={(next) => change({ kind: next })}
          />
        </FieldGroup>
      )}
      <Field label="Your message" hint={`${message.length} / ${MOST_LETTERS}`} error={errors.message}>
        <TextareaInput
          id="tavrin-feedback-message"
          rows={5}
          placeholder={PLACEHOLDERS[kind]}
          value={message}
          onChange={({ target }) => change({ message: target.value.slice(0, MOST_LETTERS) })}
        />
      </Field>
      <AttachmentField
        kind="image"
        label="Screenshot (optional)"
        value={screenshot}
        onChange={(picture) => change({ screenshot: picture })}
      />
      <FormError>{failure}</FormError>
      <Button type="submit" variant="primary" loading={busy} className="tv-feedback__submit">
        {busy ? 'Submitting…' : 'Submit to Tavrin'}
      </Button>
      {isChanged && <LeaveWarning onLeave={startAgain} />}
    </form>
  )
}
