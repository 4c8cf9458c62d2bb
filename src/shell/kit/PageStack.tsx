import type { ComponentProps } from 'react'

export function PageStack({ className = '', ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={`tv-page-stack ${className}`} />
}
