import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import { InstitutePicker } from './InstitutePicker.tsx'
import type { LoginInstitutes } from './useLoginInstitutes.ts'
import type { StaffSignIn } from './useStaffSignIn.ts'

export function InstituteStep({
  institutes,
  loadInstitutes,
  state,
  change,
  submitInstitute,
}: StaffSignIn & LoginInstitutes) {
  const failure = institutes instanceof Error && `Could not load institutes: ${institutes.message}`
  const chosen = Array.isArray(institutes) ? institutes.find(({ id }) => id === state.instituteId) : undefined
  return (
    <StepForm onSubmit={failure ? loadInstitutes : submitInstitute} busy={institutes === 'loading'}>
      <div className="tv-auth-field">
        <span id="institute-label" className="tv-auth-field__head">
          Institute
        </span>
        <InstitutePicker
          institutes={institutes}
          loadInstitutes={loadInstitutes}
          chosen={chosen}
          onChoose={(institute) => change({ instituteId: institute.id })}
        />
        {chosen && (
          <p className="tv-auth-field__hint">
            {chosen.kind} · code {chosen.code}
          </p>
        )}
      </div>
      <AuthFormError message={failure || state.message} />
      {/* The remembered institute is accepted even if the list no longer contains it. */}
      <AuthButton type="submit" disabled={institutes === 'loading' || (!failure && !state.instituteId)}>
        {failure ? 'Try again' : 'Continue'}
      </AuthButton>
    </StepForm>
  )
}
