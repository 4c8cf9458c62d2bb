import type { ComponentProps } from 'react'

/** A round picture or, inside it, an `AvatarFallback` with initials. */
export function Avatar({ className = '', ...rest }: ComponentProps<'span'>) {
  return <span {...rest} className={`tv-avatar ${className}`} />
}
