import { KeyRound, Lock } from 'lucide-react'
import { pinDigits } from '../../core/auth/rules.ts'
import { AccountName } from '../kit/AccountName.tsx'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import { MobileCodeForm } from './MobileCodeStep.tsx'
import { type RecoveredSecret, useRecovery } from './useRecovery.ts'
import type { StaffSignIn } from './useStaffSignIn.ts'

const WORDS = {
  password: { send: 'Send reset OTPs', name: 'password', save: 'Save password & continue' },
  pin: { send: 'Send PIN reset OTPs', name: 'PIN', save: 'Save PIN & continue' },
}

/** Resets a password or PIN after verifying a code sent to the account's mobile. */
export function RecoverySteps({ secret, ...flow }: StaffSignIn & { secret: RecoveredSecret }) {
  const { state, change, back } = flow
  const { sendCode, submitCode, save } = useRecovery(secret, flow)
  const words = WORDS[secret]

  switch (state.step) {
    case 'forgot_password_ids':
    case 'forgot_pin_ids':
      return (
        <StepForm onSubmit={sendCode} busy={state.busy}>
          <p className="tv-muted">We will send OTP codes to the mobile and email on this Admin account.</p>
          <AuthFormError message={state.message} />
          <AuthButton type="submit" loading={state.busy}>
            {words.send}
          </AuthButton>
          <AuthButton variant="outline" disabled={state.busy} onClick={back}>
            Cancel
          </AuthButton>
        </StepForm>
      )
    case 'forgot_password_mobile_otp':
    case 'forgot_pin_mobile_otp':
      return (
        <MobileCodeForm
          state={state}
          change={change}
          onSubmit={submitCode}
          onResend={sendCode}
          submitLabel="Continue"
        />
      )
    default: {
      const isPin = secret === 'pin'
      const field = {
        type: 'password',
        icon: isPin ? <KeyRound /> : <Lock />,
        inputMode: isPin ? 'numeric' : undefined,
        autoComplete: isPin ? 'off' : 'new-password',
        required: true,
      } as const
      const clean = isPin ? pinDigits : (text: string) => text
      return (
        <StepForm onSubmit={save} busy={state.busy}>
          {/* No account name beside a PIN: password managers would save the PIN as the account's new password. */}
          {!isPin && <AccountName name={state.identifier} />}
          <AuthInput
            {...field}
            label={`New ${words.name}`}
            name="new-secret"
            value={state.newSecret}
            onChange={(event) => change({ newSecret: clean(event.target.value) })}
          />
          <AuthInput
            {...field}
            label={`Re-enter new ${words.name}`}
            name="new-secret-again"
            value={state.newSecretAgain}
            onChange={(event) => change({ newSecretAgain: clean(event.target.value) })}
          />
          <AuthFormError message={state.message} />
          <AuthButton type="submit" loading={state.busy}>
            {words.save}
          </AuthButton>
        </StepForm>
      )
    }
  }
}
