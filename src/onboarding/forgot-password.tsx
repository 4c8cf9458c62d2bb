import { ArrowRight, Mail } from 'lucide-react'
import { useState } from 'react'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import { validateEmailField } from './fieldRules.ts'
import { AuthButton } from './kit/AuthButton.tsx'
import { AuthFormError } from './kit/AuthFormError.tsx'
import { AuthInput } from './kit/AuthInput.tsx'
import { StepForm } from './kit/StepForm.tsx'
import { RecoveryLayout } from './recovery/RecoveryLayout.tsx'

/** Kept for old links. Passwords are reset on the sign-in page, which knows the institute. */
function ForgotPasswordPage() {
  const [email, setEmail] = useState('')
  const [error, setError] = useState<string | undefined>()
  const [message, setMessage] = useState<string | null>(null)

  const submit = () => {
    const refusal = validateEmailField({ email }).email
    setError(refusal)
    if (refusal) return
    setMessage(
      'Demo account recovery has been removed. Use Login → Forgot password / Forgot PIN with your institute staff credentials.',
    )
  }

  return (
    <RecoveryLayout
      type="forgot_password"
      title="Forgot your password?"
      subtitle="Enter your registered email to begin secure recovery"
    >
      <StepForm onSubmit={submit}>
        <AuthInput
          label="Email address"
          name="email"
          type="email"
          icon={<Mail />}
          placeholder="principal@school.example"
          hint="Must match the email on your Tavrin Admin account"
          autoComplete="email"
          required
          value={email}
          error={error}
          onChange={({ target }) => {
            setEmail(target.value)
            setError(undefined)
            setMessage(null)
          }}
        />
        <AuthFormError message={message} />
        <AuthButton type="submit">
          Continue
          <ArrowRight aria-hidden />
        </AuthButton>
        <ButtonLink to="/login" variant="outline" size="lg">
          Back to login
        </ButtonLink>
      </StepForm>
    </RecoveryLayout>
  )
}

export { ForgotPasswordPage as component }
