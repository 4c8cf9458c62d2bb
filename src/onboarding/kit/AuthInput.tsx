import { Eye, EyeOff } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { TextInput, type TextInputProps } from '../../shell/kit/TextInput.tsx'

export interface AuthInputProps extends Omit<TextInputProps, 'leadingIcon' | 'fieldSize'> {
  label?: string
  icon?: ReactNode
  error?: string
  hint?: string
  /** Stands at the right end of the label's row. */
  trailing?: ReactNode
}

/** `required` only marks the label: the forms check in their own handlers, in their own words. */
export function AuthInput({
  label,
  icon,
  error,
  hint,
  trailing,
  required,
  type = 'text',
  id,
  name,
  className = '',
  ...rest
}: AuthInputProps) {
  const [shown, setShown] = useState(false)
  const fieldId = id ?? name ?? label?.toLowerCase().replace(/\s+/g, '-')
  const secret = type === 'password'
  const note = error ? `${fieldId}-error` : hint ? `${fieldId}-hint` : undefined

  return (
    <div className={`tv-auth-field ${secret ? 'tv-auth-field--secret' : ''} ${className}`}>
      {(label || trailing) && (
        <div className="tv-auth-field__head">
          {label && (
            <label htmlFor={fieldId}>
              {label}
              {required && (
                <span aria-hidden className="tv-auth-field__required">
                  *
                </span>
              )}
            </label>
          )}
          {trailing}
        </div>
      )}
      <div className="tv-auth-field__box">
        <TextInput
          {...rest}
          id={fieldId}
          name={name}
          type={secret && shown ? 'text' : type}
          leadingIcon={icon}
          aria-invalid={error ? true : undefined}
          aria-describedby={note}
        />
        {secret && (
          <button
            type="button"
            tabIndex={-1}
            className="tv-auth-field__reveal"
            aria-label={shown ? 'Hide password' : 'Show password'}
            onClick={() => setShown(!shown)}
          >
            {shown ? <EyeOff aria-hidden /> : <Eye aria-hidden />}
          </button>
        )}
      </div>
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
