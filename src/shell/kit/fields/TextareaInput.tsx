import type { ComponentProps } from 'react'
import { useFieldAttributes } from './fieldLabel.ts'

/** The text area of forms; `Textarea` is the plain one of the settings screens. */
export function TextareaInput({ className = '', ...rest }: ComponentProps<'textarea'>) {
  return <textarea {...useFieldAttributes()} {...rest} className={`tv-control tv-control--area ${className}`} />
}
