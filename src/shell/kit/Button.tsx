import type { ComponentProps } from 'react'
import { Spinner } from './Spinner.tsx'
import { useDisabled } from './useDisabled.ts'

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
  className = '',
  ...rest
}: ButtonProps) {
  return (
    // oxlint-disable-next-line react/button-has-type -- the caller decides; see above
    <button
      {...rest}
      {...useDisabled(rest, loading)}
      aria-busy={loading || undefined}
      className={`tv-button tv-button--${variant} tv-button--${size} ${className}`}
    >
      {loading && <Spinner />}
      <span className="tv-button__label">{children}</span>
    </button>
  )
}
