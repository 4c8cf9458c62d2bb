import type { ReactNode } from 'react'
import './auth-form.css'

/** Attributes that link a control to its label and to the error or hint. */
interface FieldControl {
  id: string | undefined
  'aria-invalid': true | undefined
  'aria-describedby': string | undefined
}

export interface AuthFieldProps {
  label?: string
  /** Derived from the label by default. */
  id?: string
  error?: string
  hint?: string
  /** Only marks the label. Each form validates in its submit handler, with its own messages. */
  required?: boolean
  /** Shown at the right end of the label's row. */
  trailing?: ReactNode
  className?: string
  children: (control: FieldControl) => ReactNode
}

/** A label, its control, and one line below for the error or the hint. */
export function AuthField({ label, id, error, hint, required, trailing, className = '', children }: AuthFieldProps) {
  const fieldId = id ?? label?.toLowerCase().replace(/\s+/g, '-')
  const note = error ? `${fieldId}-error` : hint ? `${fieldId}-hint` : undefined
  return (
    <div className={`tv-auth-field ${className}`}>
      {(label || trailing) && (
        <div className="tv-auth-field__head">
          {label && (
            <label htmlFor={fieldId} className={required ? 'tv-auth-field__required' : ''}>
              {label}
            </label>
          )}
          {trailing}
        </div>
      )}
      {children({ id: fieldId, 'aria-invalid': error ? true : undefined, 'aria-describedby': note })}
      {error ? (
        <p id={note} role="alert" className="tv-auth-field__error">
          {error}
        </p>
      ) : (
        hint && (
          <p id={note} className="tv-auth-field__hint">
            {hint}
          </p>
        )
      )}
    </div>
  )
}
