import type { ComponentProps } from 'react'

export function AvatarFallback({ className = '', ...rest }: ComponentProps<'span'>) {
  return <span {...rest} className={`tv-avatar__fallback ${className}`} />
}
