import { CircleCheck } from 'lucide-react'

/** Takes the place of the form that has just been sent. */
export function ResubmissionNotice() {
  return (
    <div role="status" className="tv-banner tv-banner--success">
      <CircleCheck aria-hidden />
      <div>
        <p className="tv-banner__title">Application resubmitted</p>
        <p>Your updated application is back in the Korvo review queue. Typical turnaround is 1–2 business days.</p>
      </div>
    </div>
  )
}
