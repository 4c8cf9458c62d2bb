import { Check } from 'lucide-react'
import { fullMoment } from '../../core/format/dateFormat.ts'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { type RegistrationStatusView, registrationTimeline } from './registrationStatus.ts'

export function StatusTimeline({ view: { phase, registration } }: { view: RegistrationStatusView }) {
  if (phase === 'loading') {
    return (
      <p className="tv-row tv-muted">
        <Spinner />
        Checking your registration status…
      </p>
    )
  }
  if (!registration) return null
  return (
    <ol className="tv-timeline">
      {registrationTimeline(registration).map(({ id, label, description, status, timestamp }) => (
        <li
          key={id}
          className={`tv-timeline__step tv-timeline__step--${status}`}
          aria-current={status === 'current' ? 'step' : undefined}
        >
          <span aria-hidden className="tv-timeline__mark">
            {status === 'completed' && <Check />}
          </span>
          <div>
            <h3 className="tv-timeline__label">{label}</h3>
            <p className="tv-muted">{description}</p>
            {timestamp && (
              <time dateTime={timestamp} className="tv-timeline__time">
                {fullMoment(timestamp)}
              </time>
            )}
          </div>
        </li>
      ))}
    </ol>
  )
}
