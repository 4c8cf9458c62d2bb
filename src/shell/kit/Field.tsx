import { type ReactNode, useId } from 'react'
import { FieldLabelId } from './fieldLabel.ts'

export interface FieldProps {
  label: ReactNode
  hint?: ReactNode
  required?: boolean
  className?: string
  /** The control. A press anywhere on the field reaches it. */
  children: ReactNode
}

export function Field({ label, hint, required, className = '', children }: FieldProps) {
  const labelId = useId()
  return (
    <label className={`tv-field ${className}`}>
      <span className="tv-field__head">
        <span id={labelId} className="tv-field__label">
          {label}
          {required && (
            <span aria-hidden="true" className="tv-field__required">
              *
            </span>
          )}
        </span>
        {hint && <span className="tv-field__hint">{hint}</span>}
      </span>
      <FieldLabelId value={labelId}>{children}</FieldLabelId>
    </label>
  )
}
