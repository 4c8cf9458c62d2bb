import { BadgeCheck } from 'lucide-react'
import { AuthButton } from '../kit/AuthButton.tsx'
import { DemoOtpHint } from '../kit/DemoOtpHint.tsx'
import { OTP_LENGTH } from '../kit/digits.ts'
import { OtpInput } from '../kit/OtpInput.tsx'
import type { MobileVerification } from './useMobileVerification.ts'

interface MobileVerificationFieldsProps {
  verification: MobileVerification
  busy: boolean
  /** Receives the code when the last digit completes it. Otherwise the typed code in the state is used. */
  onVerify: (code?: string) => unknown
}

export function MobileVerificationFields({ verification, busy, onVerify }: MobileVerificationFieldsProps) {
  const { isVerified, code, destination, devOtp, error, isSending, setCode, sendCode } = verification
  if (isVerified) {
    return (
      <p role="status" className="tv-signup__verified">
        <BadgeCheck aria-hidden />
        Mobile verified{destination && ` · ${destination}`}
      </p>
    )
  }
  return (
    <div className="tv-auth-form">
      <p className="tv-muted">Enter the 6-digit code sent to {destination || 'your mobile number'}.</p>
      <OtpInput
        value={code}
        onChange={setCode}
        onComplete={(digits) => void onVerify(digits)}
        error={error}
        disabled={busy}
      />
      {devOtp && <DemoOtpHint otp={devOtp} channel="mobile" onUse={setCode} />}
      <div className="tv-row tv-row--between">
        <AuthButton
          variant="outline"
          size="sm"
          fullWidth={false}
          disabled={busy || code.length < OTP_LENGTH}
          onClick={() => void onVerify()}
        >
          Verify code
        </AuthButton>
        <AuthButton
          variant="ghost"
          size="sm"
          fullWidth={false}
          loading={isSending}
          disabled={busy}
          onClick={() => void sendCode()}
        >
          Resend code
        </AuthButton>
      </div>
    </div>
  )
}
