import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'

/** Says, next to the form, why it was not saved. Renders nothing without a message. */
export function FormError({ children }: { children?: ReactNode }) {
  if (!children) return null
  return (
    <p role="alert" className="tv-form-error">
      <CircleAlert aria-hidden="true" />
      <span>{children}</span>
    </p>
  )
}
