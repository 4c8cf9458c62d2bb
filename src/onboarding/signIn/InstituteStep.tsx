import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import { InstitutePicker, type LoginInstitutes } from './InstitutePicker.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

export function InstituteStep({
  institutes,
  state,
  change,
  submitInstitute,
}: StaffSignIn & { institutes: LoginInstitutes }) {
  const chosen = institutes?.find((institute) => institute.id === state.instituteId)
  return (
    <StepForm onSubmit={submitInstitute} busy={!institutes}>
      <div className="tv-auth-field">
        <span id="institute-label" className="tv-auth-field__head">
          Institute
        </span>
        <InstitutePicker
          institutes={institutes}
          chosen={chosen}
          onChoose={(institute) => change({ instituteId: institute.id })}
        />
        {chosen && (
          <p className="tv-auth-field__hint">
            {chosen.kind} · code {chosen.code}
          </p>
        )}
      </div>
      <AuthFormError message={state.message} />
      <AuthButton type="submit" disabled={!institutes || !state.instituteId}>
        Continue
      </AuthButton>
    </StepForm>
  )
}
