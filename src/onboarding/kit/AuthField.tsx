import type { ReactNode } from 'react'
import './auth-form.css'

/** What ties a control to its label and its note. */
interface FieldControl {
  id: string | undefined
  'aria-invalid': true | undefined
  'aria-describedby': string | undefined
}

export interface AuthFieldProps {
  label?: string
  /** Without one, the label gives it. */
  id?: string
  error?: string
  hint?: string
  /** Only marks the label: the forms check in their own handlers, in their own words. */
  required?: boolean
  /** Stands at the right end of the label's row. */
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
