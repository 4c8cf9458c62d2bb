import { Eye, EyeOff } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { LineInput, type LineInputProps } from '../../shell/kit/fields/LineInput.tsx'
import { AuthField, type AuthFieldProps } from './AuthField.tsx'

interface AuthInputProps
  extends Omit<LineInputProps, 'leadingIcon' | 'fieldSize'>,
    Pick<AuthFieldProps, 'label' | 'error' | 'hint' | 'trailing'> {
  icon?: ReactNode
}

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
  const secret = type === 'password'

  return (
    <AuthField
      {...{ label, error, hint, trailing, required }}
      id={id ?? name}
      className={`${secret ? 'tv-auth-field--secret' : ''} ${className}`}
    >
      {(control) => (
        <div className="tv-auth-field__box">
          <LineInput {...rest} {...control} name={name} type={secret && shown ? 'text' : type} leadingIcon={icon} />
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
      )}
    </AuthField>
  )
}
