import { KeyRound } from 'lucide-react'
import { pinDigits } from '../../core/auth/rules.ts'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

export function PinStep({ state, change, back, recover, submitPin }: StaffSignIn) {
  return (
    <StepForm onSubmit={submitPin} busy={state.busy}>
      <AuthInput
        label="PIN"
        name="pin"
        type="password"
        icon={<KeyRound />}
        placeholder="4–8 digit PIN"
        inputMode="numeric"
        autoComplete="one-time-code"
        required
        value={state.pin}
        onChange={(event) => change({ pin: pinDigits(event.target.value) })}
      />
      <div className="tv-row tv-row--end">
        <button type="button" className="tv-link" disabled={state.busy} onClick={() => recover('pin')}>
          Forgotten PIN?
        </button>
      </div>
      <AuthFormError message={state.message} notice={state.notice} />
      <AuthButton type="submit" loading={state.busy} disabled={state.pin.length < 4}>
        Login
      </AuthButton>
      <AuthButton variant="outline" disabled={state.busy} onClick={back}>
        Back
      </AuthButton>
    </StepForm>
  )
}
