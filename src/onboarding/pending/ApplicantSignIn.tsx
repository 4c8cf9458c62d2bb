import { Link } from '@tanstack/react-router'
import { Lock, Mail } from 'lucide-react'
import { useState } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { signIn } from '../../core/auth/authState.ts'
import { validateEmailField } from '../fieldRules.ts'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { AuthInput } from '../kit/AuthInput.tsx'
import { AuthPageLayout } from '../kit/AuthPageLayout.tsx'
import { StepForm } from '../kit/StepForm.tsx'

/**
 * Sign-in for applicants, who return by a link. Staff sign-in starts with choosing an institute, which applicants do
 * not have yet.
 */
export function ApplicantSignIn() {
  const { isLoading, error } = useAuth()
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const [errors, setErrors] = useState<{ email?: string; password?: string }>({})

  const submit = () => {
    const refused = { ...validateEmailField({ email }), ...(password ? {} : { password: 'Password is required' }) }
    setErrors(refused)
    if (refused.email || refused.password) return
    signIn(email, password).catch(() => {
      // Ignore the error, because `useAuth` provides its message.
    })
  }

  return (
    <AuthPageLayout
      title="See your application"
      subtitle="Sign in with the email and password you registered with."
      asideTitle="Track your application"
      asideBody="See how the review is going, or correct a declined application and send it again."
      showBack
      footer={
        <p>
          Already approved?{' '}
          <Link to="/login" className="tv-link">
            Login
          </Link>
        </p>
      }
    >
      <StepForm onSubmit={submit} busy={isLoading}>
        <AuthInput
          label="Email"
          name="email"
          type="email"
          icon={<Mail />}
          autoComplete="username"
          required
          value={email}
          error={errors.email}
          onChange={({ target }) => setEmail(target.value)}
        />
        <AuthInput
          label="Password"
          name="password"
          type="password"
          icon={<Lock />}
          autoComplete="current-password"
          required
          value={password}
          error={errors.password}
          onChange={({ target }) => setPassword(target.value)}
        />
        <AuthFormError message={isLoading ? null : error} />
        <AuthButton type="submit" loading={isLoading}>
          Sign in
        </AuthButton>
      </StepForm>
    </AuthPageLayout>
  )
}
