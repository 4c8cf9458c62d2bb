import { AuthButton } from '../kit/AuthButton.tsx'
import { DemoOtpHint } from '../kit/DemoOtpHint.tsx'
import { OTP_LENGTH, OtpInput } from '../kit/OtpInput.tsx'
import { StepForm } from './StepForm.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

export function MobileCodeStep({ state, change, back, submitMobileCode }: StaffSignIn) {
  const { code, destination, devOtp, busy, message } = state
  return (
    <StepForm onSubmit={() => submitMobileCode()}>
      <p className="tv-auth-form__caption">Mobile OTP{destination && ` (${destination})`}</p>
      <OtpInput
        value={code}
        onChange={(value) => change({ code: value })}
        onComplete={(value) => void submitMobileCode(value)}
        error={message}
        disabled={busy}
      />
      {devOtp && <DemoOtpHint otp={devOtp} channel="mobile" onUse={(otp) => change({ code: otp })} />}
      <AuthButton type="submit" loading={busy} disabled={code.length < OTP_LENGTH}>
        Verify mobile code
      </AuthButton>
      <AuthButton variant="outline" disabled={busy} onClick={back}>
        Use another account
      </AuthButton>
    </StepForm>
  )
}
