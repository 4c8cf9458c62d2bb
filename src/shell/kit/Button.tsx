import type { ComponentProps } from 'react'
import { Spinner } from './Spinner.tsx'

export type ButtonVariant = 'default' | 'primary' | 'ghost' | 'danger' | 'outline'
export type ButtonSize = 'sm' | 'md' | 'lg'

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: ButtonVariant
  size?: ButtonSize
  /** Shows a spinner and refuses clicks until the work is done. */
  loading?: boolean
}

/** Without a `type` it submits the form it stands in, like a plain button. */
export function Button({
  children,
  variant = 'default',
  size = 'md',
  loading = false,
  disabled,
  className = '',
  ...rest
}: ButtonProps) {
  return (
    // oxlint-disable-next-line react/button-has-type -- the caller decides; see above
    <button
      {...rest}
      disabled={disabled || loading}
      aria-busy={loading || undefined}
      className={`tv-button tv-button--${variant} tv-button--${size} ${className}`}
    >
      {loading && <Spinner />}
      <span className="tv-button__label">{children}</span>
    </button>
  )
}
