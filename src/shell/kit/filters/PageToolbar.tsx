import type { ComponentProps } from 'react'

export function PageToolbar({ className = '', ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={`tv-page-toolbar ${className}`} />
}
