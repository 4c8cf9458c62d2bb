import { CircleAlert } from 'lucide-react'

export function AuthFormError({ message, className = '' }: { message: string | null; className?: string }) {
  if (!message) return null
  return (
    <div role="alert" aria-live="polite" className={`tv-auth-error ${className}`}>
      <CircleAlert aria-hidden />
      <span>{message}</span>
    </div>
  )
}
