import type { ComponentProps } from 'react'

export function FormStack({ className = '', ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={`tv-form-stack ${className}`} />
}
