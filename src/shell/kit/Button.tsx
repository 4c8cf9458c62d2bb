import type { ComponentProps } from 'react'
import { Spinner } from './Spinner.tsx'

export type ButtonVariant = 'default' | 'primary' | 'ghost' | 'danger' | 'outline'
export type ButtonSize = 'sm' | 'md' | 'lg'

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: ButtonVariant
  size?: ButtonSize
  /** Shows a spinner and ignores clicks until the work is done. The button keeps the focus meanwhile. */
  loading?: boolean
}

/** Without a `type`, the button submits the form around it, like a native button. */
export function Button({
  children,
  variant = 'default',
  size = 'md',
  loading = false,
  onClick,
  className = '',
  ...rest
}: ButtonProps) {
  return (
    // oxlint-disable-next-line react/button-has-type -- the caller decides; see above
    <button
      {...rest}
      aria-disabled={loading || undefined}
      aria-busy={loading || undefined}
      // While loading, cancel the click, so that the form is not submitted again. Enter in a field also clicks this
      // button.
      onClick={loading ? (event) => event.preventDefault() : onClick}
      className={`tv-button tv-button--${variant} tv-button--${size} ${className}`}
    >
      {loading && <Spinner />}
      <span className="tv-button__label">{children}</span>
    </button>
  )
}
