import { CircleAlert, CircleCheck } from 'lucide-react'

interface AuthFormErrorProps {
  message?: string | null
  /** Success message, shown when there is no error. */
  notice?: string | null
  className?: string
}

export function AuthFormError({ message, notice, className = '' }: AuthFormErrorProps) {
  if (!message && !notice) return null
  return (
    <div
      role="alert"
      aria-live="polite"
      className={`tv-auth-error ${message ? '' : 'tv-auth-error--notice'} ${className}`}
    >
      {message ? <CircleAlert aria-hidden /> : <CircleCheck aria-hidden />}
      <span>{message || notice}</span>
    </div>
  )
}
