import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'

/** The button that was pressed may stand far from the form's end, on a phone for instance. */
const bringIntoView = (message: HTMLElement | null) => message?.scrollIntoView({ block: 'nearest' })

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
