import type { ComponentProps } from 'react'

export interface FormGridProps extends ComponentProps<'div'> {
  /** 2 gives two columns from 640 px; anything else gives one. */
  cols?: number
}

export function FormGrid({ cols = 2, className = '', ...rest }: FormGridProps) {
  return <div {...rest} className={`tv-form-grid ${cols === 2 ? 'tv-form-grid--2' : ''} ${className}`} />
}
