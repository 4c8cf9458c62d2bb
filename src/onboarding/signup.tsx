import { Link } from '@tanstack/react-router'
import { AccountName } from './kit/AccountName.tsx'
import { AuthButton } from './kit/AuthButton.tsx'
import { AuthFormError } from './kit/AuthFormError.tsx'
import { AuthPageLayout } from './kit/AuthPageLayout.tsx'
import { StepForm } from './kit/StepForm.tsx'
import { AdminDetailsStep } from './signup/AdminDetailsStep.tsx'
import { InstituteAddressStep } from './signup/InstituteAddressStep.tsx'
import { InstituteDetailsStep } from './signup/InstituteDetailsStep.tsx'
import { SecurityStep } from './signup/SecurityStep.tsx'
import { useSignup } from './signup/useSignup.ts'
import './signup/signup.css'

const SIGNUP_STEPS = [
  { id: '1', label: 'Institute' },
  { id: '2', label: 'Address' },
  { id: '3', label: 'Admin details' },
  { id: '4', label: 'Security' },
]

const HEADINGS = {
  1: { title: 'Institute details', subtitle: 'School profile and contact' },
  2: { title: 'Institute address', subtitle: 'Where the institute is located' },
  3: { title: 'Admin details', subtitle: 'Person who will manage this Admin account' },
  4: { title: 'Security', subtitle: 'Verify mobile, then set password and PIN' },
}

function SignupPage() {
  const signup = useSignup()
  const { step, busy, verification, back } = signup
  // Tells the form that a code is being sent or checked. Afterwards the form focuses the next field: the code, or the
  // password.
  const isProving = step === 4 && !verification.isVerified && (busy || verification.isSending)
  return (
    <AuthPageLayout
      {...HEADINGS[step]}
      steps={SIGNUP_STEPS}
      currentStepId={String(step)}
      asideTitle="Register your institute"
      asideBody="Complete institute details, address, Admin contact, then secure the account. After approval you can log in and run the school."
      showBack
      onBack={back}
      backDisabled={busy}
      footer={
        <p>
          Already registered?{' '}
          <Link to="/login" className="tv-link">
            Login
          </Link>
        </p>
      }
    >
      <StepForm key={step} onSubmit={signup.proceed} busy={isProving}>
        {step === 1 && <InstituteDetailsStep {...signup.institute} />}
        {step === 2 && <InstituteAddressStep {...signup.address} />}
        {step === 3 && <AdminDetailsStep {...signup.admin} />}
        {step === 4 && (
          <>
            <AccountName name={signup.admin.data.email} />
            <SecurityStep {...signup.security} verification={verification} busy={busy} onVerify={signup.verifyCode} />
          </>
        )}
        <AuthFormError message={signup.failure} />
        {step === 3 && <AuthFormError message={verification.error} />}
        <div className="tv-signup__actions">
          {step > 1 && (
            <AuthButton variant="outline" disabled={busy} onClick={back}>
              Back
            </AuthButton>
          )}
          <AuthButton type="submit" loading={busy} disabled={step === 4 && !verification.isVerified}>
            {step === 4 ? 'Create account' : 'Continue'}
          </AuthButton>
        </div>
      </StepForm>
    </AuthPageLayout>
  )
}

export { SignupPage as component }
