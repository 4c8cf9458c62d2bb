import type { ComponentProps } from 'react'

interface FormGridProps extends ComponentProps<'div'> {
  /** From 640 px. Phones have one column. */
  cols?: 1 | 2
}

export function FormGrid({ cols = 2, className = '', ...rest }: FormGridProps) {
  return <div {...rest} className={`tv-form-grid ${cols === 2 ? 'tv-form-grid--2' : ''} ${className}`} />
}
