import type { ComponentProps } from 'react'

interface CardProps extends ComponentProps<'div'> {
  /** Lifts under the pointer. The caller makes it operable: role, tabIndex, onClick and onKeyDown pass through. */
  interactive?: boolean
}

export function Card({ interactive = false, className = '', ...rest }: CardProps) {
  return <div {...rest} className={`tv-card ${interactive ? 'tv-card--interactive' : ''} ${className}`} />
}
