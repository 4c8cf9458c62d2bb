import { CircleAlert, CircleCheck, CircleX } from 'lucide-react'
import { Spinner } from '../../shell/kit/Spinner.tsx'
import { AuthButton } from '../kit/AuthButton.tsx'
import { Banner } from './Banner.tsx'
import type { useRegistrationReview } from './useRegistrationReview.ts'

type RegistrationReview = ReturnType<typeof useRegistrationReview>

/** What the applicant needs to know or do now. There is no banner while the application is under review. */
export function StatusBanner({
  view,
  refreshing,
  activationFailure,
  entering,
  refresh,
  activate,
  enterDashboard,
}: RegistrationReview) {
  const { phase, registration, errorMessage } = view
  if (phase === 'loading') {
    return (
      <div role="status" className="tv-banner">
        <Spinner />
        Loading registration status from the server…
      </div>
    )
  }
  if (phase === 'error') {
    return (
      <Banner
        tone="danger"
        icon={CircleAlert}
        title="Could not load registration status"
        text={errorMessage || 'The registration API returned an error.'}
        action={
          <AuthButton variant="outline" size="sm" fullWidth={false} loading={refreshing} onClick={() => void refresh()}>
            Retry
          </AuthButton>
        }
      />
    )
  }
  if (phase === 'rejected') {
    return (
      <Banner
        tone="danger"
        icon={CircleX}
        title="Application declined"
        text={
          registration?.rejectionReason ||
          'Korvo declined this registration. You can update your details and apply again, or contact support for help.'
        }
      />
    )
  }
  if (phase === 'under_review') return null
  if (activationFailure) {
    return (
      <Banner
        tone="danger"
        icon={CircleAlert}
        title="Approved, but dashboard binding failed"
        text={activationFailure}
        action={
          <AuthButton variant="outline" size="sm" fullWidth={false} loading={entering} onClick={() => void activate()}>
            Retry activation
          </AuthButton>
        }
      />
    )
  }
  return (
    <Banner
      tone="success"
      icon={CircleCheck}
      title="Registration approved"
      text="Korvo unlocked your institute. You can open the Admin dashboard."
      action={
        <AuthButton size="sm" fullWidth={false} loading={entering} onClick={() => void enterDashboard()}>
          Enter dashboard
        </AuthButton>
      }
    />
  )
}
