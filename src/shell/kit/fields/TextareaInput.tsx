import type { ComponentProps } from 'react'
import { useFieldAttributes } from './fieldLabel.ts'

export function TextareaInput({ className = '', ...rest }: ComponentProps<'textarea'>) {
  return <textarea {...useFieldAttributes()} {...rest} className={`tv-control tv-control--area ${className}`} />
}
