import { Lock } from 'lucide-react'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { AccountName } from '../kit/AccountName.tsx'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

export function PasswordStep({ state, change, back, recover, submitPassword }: StaffSignIn) {
  return (
    <StepForm onSubmit={submitPassword}>
      <div className="tv-auth-account">
        <p className="tv-auth-account__caption">Account</p>
        {state.mode?.displayName && <p className="tv-auth-account__name">{state.mode.displayName}</p>}
        <p className="tv-auth-account__id">{state.identifier.trim()}</p>
      </div>
      <AccountName name={state.identifier} />
      <AuthInput
        label="Password"
        name="password"
        type="password"
        icon={<Lock />}
        placeholder="Enter your password"
        autoComplete="current-password"
        required
        value={state.password}
        onChange={(event) => change({ password: event.target.value })}
      />
      <div className="tv-row tv-row--between">
        <Checkbox label="Stay signed in" checked={state.remember} onChange={(remember) => change({ remember })} />
        <button type="button" className="tv-link" onClick={() => recover('password')}>
          Forgotten password?
        </button>
      </div>
      <AuthFormError message={state.message} notice={state.notice} />
      <AuthButton type="submit">Continue</AuthButton>
      <AuthButton variant="outline" onClick={back}>
        Back
      </AuthButton>
    </StepForm>
  )
}
