import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { bringIntoView } from './bringIntoView.ts'

/** Says, next to the form, why it was not saved. Renders nothing without a message. */
export function FormError({ children }: { children?: ReactNode }) {
  if (!children) return null
  return (
    <p ref={bringIntoView} role="alert" className="tv-form-error">
      <CircleAlert aria-hidden="true" />
      <span>{children}</span>
    </p>
  )
}
