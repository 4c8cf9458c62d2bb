import { CircleCheck, LogOut, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { useSignOut } from '../core/auth/useSignOut.ts'
import { fullMoment } from '../core/format/dateFormat.ts'
import { TavrinAdminLogo } from '../shell/brand/TavrinAdminLogo.tsx'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import { useBackButton } from '../shell/phone/useBackButton.ts'
import { AuthButton } from './kit/AuthButton.tsx'
import { ApplicantSignIn } from './pending/ApplicantSignIn.tsx'
import { Banner } from './pending/Banner.tsx'
import { RegistrationResubmitForm } from './pending/RegistrationResubmitForm.tsx'
import { registrationStatusMessage } from './pending/registrationStatus.ts'
import { StatusBanner } from './pending/StatusBanner.tsx'
import { StatusSummary } from './pending/StatusSummary.tsx'
import { StatusTimeline } from './pending/StatusTimeline.tsx'
import { SupportContactDialog } from './pending/SupportContactDialog.tsx'
import { useRegistrationReview } from './pending/useRegistrationReview.ts'
import './pending/pending.css'

function PendingVerificationPage() {
  return useAuth().user ? <ApplicationStatus /> : <ApplicantSignIn />
}

function ApplicationStatus() {
  const review = useRegistrationReview()
  const { view, user, checkedAt, refreshing } = review
  const signOut = useSignOut()
  const [askingSupport, setAskingSupport] = useState(false)
  useBackButton()

  return (
    <div className="tv-pending">
      <header className="tv-pending__header">
        <TavrinAdminLogo size="sm" />
        {/* Verified staff may arrive by an old link and need a way back to the application. */}
        {user?.isVerified && view.phase !== 'approved' && (
          <ButtonLink to="/" variant="ghost" className="tv-pending__home">
            Back to Home
          </ButtonLink>
        )}
        <AuthButton variant="ghost" size="sm" fullWidth={false} onClick={() => void signOut()}>
          <LogOut aria-hidden />
          Sign out
        </AuthButton>
      </header>
      <main className="tv-pending__body">
        <StatusBanner {...review} />
        {/* Replaces the form after resubmission. */}
        {review.resubmitted && view.phase === 'under_review' && (
          <Banner
            tone="success"
            icon={CircleCheck}
            title="Application resubmitted"
            text="Your updated application is back in the Korvo review queue. Typical turnaround is 1–2 business days."
          />
        )}
        {view.phase === 'rejected' && view.registration && (
          <RegistrationResubmitForm
            key={view.registration.reviewedAt}
            registration={view.registration}
            onResubmitted={review.confirmResubmission}
          />
        )}
        <div className="tv-pending__columns">
          <StatusSummary view={view} user={user} />
          <section className="tv-pending__card tv-pending__progress" aria-labelledby="status-timeline">
            <div>
              <h2 id="status-timeline" className="tv-pending__card-title">
                Status Timeline
              </h2>
              <p className="tv-muted">Track your application progress</p>
            </div>
            <StatusTimeline view={view} />
            {checkedAt && (
              <div role="status" className="tv-pending__checked">
                <p className="tv-muted tv-text-small">Last checked {fullMoment(checkedAt)}</p>
                <p>{registrationStatusMessage(view)}</p>
              </div>
            )}
            <div className="tv-pending__actions">
              <AuthButton variant="outline" loading={refreshing} onClick={() => void review.refresh()}>
                <RefreshCw aria-hidden />
                Refresh status
              </AuthButton>
              {view.phase === 'approved' ? (
                <AuthButton loading={review.entering} onClick={() => void review.enterDashboard()}>
                  Enter dashboard
                </AuthButton>
              ) : (
                <AuthButton variant="ghost" onClick={() => setAskingSupport(true)}>
                  Contact support
                </AuthButton>
              )}
            </div>
          </section>
        </div>
      </main>
      {askingSupport && <SupportContactDialog onClose={() => setAskingSupport(false)} />}
    </div>
  )
}

export { PendingVerificationPage as component }
