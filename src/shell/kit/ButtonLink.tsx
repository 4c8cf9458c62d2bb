import { createLink } from '@tanstack/react-router'
import type { ComponentProps } from 'react'
import type { ButtonSize, ButtonVariant } from './Button.tsx'

interface AnchorProps extends ComponentProps<'a'> {
  variant?: ButtonVariant
  size?: ButtonSize
}

/** A link that looks like a button, for a URL outside the application. */
export function ButtonAnchor({ variant = 'default', size = 'md', className = '', children, ...rest }: AnchorProps) {
  return (
    <a {...rest} className={`tv-button tv-button--${variant} tv-button--${size} ${className}`}>
      <span className="tv-button__label">{children}</span>
    </a>
  )
}

/** A link to a page that looks like a button. */
export const ButtonLink = createLink(ButtonAnchor)
