import type { ComponentProps } from 'react'

export function SkeletonBlock({ className = '', ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={`skeleton ${className}`} />
}
