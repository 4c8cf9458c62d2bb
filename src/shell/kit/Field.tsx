import { type ReactNode, useId } from 'react'
import { FieldHead, type FieldHeadProps } from './FieldHead.tsx'
import { FieldLabelId } from './fieldLabel.ts'

export interface FieldProps extends FieldHeadProps {
  className?: string
  /** The control. A press anywhere on the field reaches it. */
  children: ReactNode
}

export function Field({ className = '', children, ...head }: FieldProps) {
  const labelId = useId()
  return (
    <label className={`tv-field ${className}`}>
      <FieldHead id={labelId} {...head} />
      <FieldLabelId value={labelId}>{children}</FieldLabelId>
    </label>
  )
}
