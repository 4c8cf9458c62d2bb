import type { ComponentProps } from 'react'
import { useDisabled } from './useDisabled.ts'

interface IconButtonProps extends ComponentProps<'button'> {
  /** What the button does: read aloud, and shown on hover. */
  label: string
  size?: 'sm' | 'md'
}

export function IconButton({ label, children, size = 'md', className = '', ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      {...rest}
      {...useDisabled(rest)}
      className={`tv-icon-button tv-icon-button--${size} ${className}`}
    >
      {children}
    </button>
  )
}
