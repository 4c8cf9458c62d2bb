import type { ComponentProps } from 'react'

interface FormGridProps extends ComponentProps<'div'> {
  /** Columns from 640 px on. Phones have one. */
  cols?: 1 | 2
}

export function FormGrid({ cols = 2, className = '', ...rest }: FormGridProps) {
  return <div {...rest} className={`tv-form-grid ${cols === 2 ? 'tv-form-grid--2' : ''} ${className}`} />
}
