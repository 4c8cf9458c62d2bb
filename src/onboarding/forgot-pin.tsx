import { ArrowRight, KeyRound } from 'lucide-react'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import { RecoveryLayout } from './recovery/RecoveryLayout.tsx'

function ForgotPinPage() {
  return (
    <RecoveryLayout
      type="forgot_pin"
      title="Reset your PIN from login"
      subtitle="The standalone demo recovery flow has been removed."
    >
      <div className="tv-auth-form">
        <p className="tv-recovery__note">
          <KeyRound aria-hidden />
          Go to Login, select your institute and account, then choose Forgotten PIN? to use the secure staff API
          recovery flow.
        </p>
        <ButtonLink to="/login" variant="primary" size="lg">
          Continue to login
          <ArrowRight aria-hidden />
        </ButtonLink>
      </div>
    </RecoveryLayout>
  )
}

export { ForgotPinPage as component }
