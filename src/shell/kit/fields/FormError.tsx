import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { bringIntoView } from './bringIntoView.ts'

/** Shows, next to a form, why the form was not saved. Without a message, no element is rendered. */
export function FormError({ children }: { children?: ReactNode }) {
  if (!children) return null
  return (
    <p ref={bringIntoView} role="alert" className="tv-form-error">
      <CircleAlert aria-hidden="true" />
      <span>{children}</span>
    </p>
  )
}
