import { CircleAlert, CircleCheck, CircleX, Clock, type LucideIcon } from 'lucide-react'
import type { AuthUser } from '../../core/auth/session.ts'
import { ApplicationFacts } from './ApplicationFacts.tsx'
import type { RegistrationPhase, RegistrationStatusView } from './registrationStatus.ts'

interface PhaseWords {
  icon: LucideIcon
  chip: string
  heading: string
  /** Ends the sentence "Hi Asha, your application for Sunrise School …". */
  sentence: string
  reviewTime: string | null
}

const WAITING: PhaseWords = {
  icon: Clock,
  chip: 'Institute Registration Under Review',
  heading: 'Institute Registration Under Review',
  sentence: 'is waiting for Korvo platform approval. You cannot open the dashboard until it is approved.',
  reviewTime: '1–2 business days',
}

const PHASE_WORDS: Record<RegistrationPhase, PhaseWords> = {
  loading: WAITING,
  under_review: WAITING,
  error: {
    ...WAITING,
    icon: CircleAlert,
    chip: 'Unable to load registration status',
    heading: 'Registration status unavailable',
    reviewTime: '—',
  },
  approved: {
    icon: CircleCheck,
    chip: 'Approved — Admin unlocked',
    heading: "You're ready to go",
    sentence: 'was approved by Korvo.',
    reviewTime: null,
  },
  rejected: {
    icon: CircleX,
    chip: 'Application declined',
    heading: 'Registration not approved',
    sentence: 'was declined. Dashboard access remains locked.',
    reviewTime: null,
  },
}

interface StatusSummaryProps {
  view: RegistrationStatusView
  user: Pick<AuthUser, 'name' | 'isVerified'> | null
}

export function StatusSummary({ view: { phase, registration }, user }: StatusSummaryProps) {
  const { icon: Icon, chip, heading, sentence, reviewTime } = PHASE_WORDS[phase]
  const firstName = user?.name.trim().split(' ')[0] || 'there'
  /** Whether the user has no registration at all, for example a teacher who opened a link from someone else's email. */
  const hasNeverApplied = phase === 'error' && !registration && user?.isVerified
  return (
    <section className="tv-pending__summary">
      <p className={`tv-pending__chip tv-pending__chip--${phase}`}>
        <Icon aria-hidden />
        {chip}
      </p>
      <h1 className="tv-pending__title">{heading}</h1>
      {!hasNeverApplied && (
        <p className="tv-pending__lead">
          Hi {firstName}, your application for{' '}
          <strong>{registration?.payload.instituteName.trim() || 'Your Institute'}</strong> {sentence}
        </p>
      )}
      {reviewTime && <ReviewIllustration />}
      <ApplicationFacts registration={registration} />
      {reviewTime && (
        <p className="tv-muted">
          Estimated review time: <strong className="tv-strong">{reviewTime}</strong>
        </p>
      )}
      <div className="tv-pending__card">
        <h2 className="tv-pending__card-title">How this works</h2>
        <ul className="tv-pending__notes">
          <li>
            <strong>Admin</strong> — you applied here; this is where you'll run your school after approval.
          </li>
          <li>
            <strong>Korvo</strong> — Tavrin platform team reviews new institutes. There is no registration queue inside
            Admin.
          </li>
          <li>
            When approved, your institute is created and you can open Students, Fees, Roles &amp; Access, and the rest
            of the dashboard.
          </li>
        </ul>
      </div>
    </section>
  )
}

/** Decoration: an application form on a desk. */
function ReviewIllustration() {
  return (
    <div aria-hidden className="tv-pending__illustration">
      <div className="tv-pending__sheet">
        <span />
        <span />
        <span />
        <span />
      </div>
      <div className="tv-pending__slip">
        <Clock />
        <div>
          <p className="tv-strong">Review in progress</p>
          <p className="tv-muted tv-text-small">Typical turnaround 2–3 days</p>
        </div>
      </div>
    </div>
  )
}
