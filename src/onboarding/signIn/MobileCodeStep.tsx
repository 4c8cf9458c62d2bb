import type { ReactNode } from 'react'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { DemoOtpHint } from '../kit/DemoOtpHint.tsx'
import { OTP_LENGTH } from '../kit/digits.ts'
import { OtpInput } from '../kit/OtpInput.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

interface MobileCodeFormProps extends Pick<StaffSignIn, 'state' | 'change'> {
  /** Receives the code when the last digit completes it. Otherwise the typed code in the state is used. */
  onSubmit: (code?: string) => unknown
  onResend: () => unknown
  submitLabel: string
  children?: ReactNode
}

/** Asks for the one-time code, both at first sign-in and when resetting a password or PIN. */
export function MobileCodeForm({ state, change, onSubmit, onResend, submitLabel, children }: MobileCodeFormProps) {
  const { code, destination, devOtp, busy, message, notice } = state
  return (
    <StepForm onSubmit={() => onSubmit()} busy={busy}>
      <p className="tv-auth-form__caption">Mobile OTP{destination && ` (${destination})`}</p>
      <OtpInput
        value={code}
        onChange={(value) => change({ code: value })}
        onComplete={(value) => void onSubmit(value)}
        error={message}
        disabled={busy}
      />
      {devOtp && <DemoOtpHint otp={devOtp} channel="mobile" onUse={(otp) => change({ code: otp })} />}
      <AuthFormError notice={notice} />
      <AuthButton type="submit" loading={busy} disabled={code.length < OTP_LENGTH}>
        {submitLabel}
      </AuthButton>
      <AuthButton variant="ghost" disabled={busy} onClick={() => void onResend()}>
        Resend code
      </AuthButton>
      {children}
    </StepForm>
  )
}

export function MobileCodeStep({ state, change, back, submitMobileCode, resendMobileCode }: StaffSignIn) {
  return (
    <MobileCodeForm
      state={state}
      change={change}
      onSubmit={submitMobileCode}
      onResend={resendMobileCode}
      submitLabel="Verify mobile code"
    >
      <AuthButton variant="outline" disabled={state.busy} onClick={back}>
        Use another account
      </AuthButton>
    </MobileCodeForm>
  )
}
