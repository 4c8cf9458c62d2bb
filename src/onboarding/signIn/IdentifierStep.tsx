import { Contact } from 'lucide-react'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

export function IdentifierStep({ state, change, back, submitIdentifier }: StaffSignIn) {
  return (
    <StepForm onSubmit={submitIdentifier} busy={state.busy}>
      <AuthInput
        label="Email or mobile"
        name="identifier"
        icon={<Contact />}
        placeholder="email or mobile for this institute"
        autoComplete="username"
        autoCapitalize="none"
        inputMode="email"
        required
        value={state.identifier}
        onChange={(event) => change({ identifier: event.target.value })}
      />
      <AuthFormError message={state.message} />
      <AuthButton type="submit" loading={state.busy}>
        Continue
      </AuthButton>
      <AuthButton variant="outline" disabled={state.busy} onClick={back}>
        Change institute
      </AuthButton>
    </StepForm>
  )
}
