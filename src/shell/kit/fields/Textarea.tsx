import type { ComponentProps } from 'react'

/** The plain text area of the settings and feedback screens, used with `Label`. */
export function Textarea({ className = '', ...rest }: ComponentProps<'textarea'>) {
  return <textarea {...rest} className={`tv-textarea ${className}`} />
}
