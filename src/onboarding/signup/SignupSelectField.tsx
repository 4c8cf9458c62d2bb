import type { ReactNode } from 'react'
import { Select, type SelectProps } from '../../shell/kit/fields/Select.tsx'
import { AuthField } from '../kit/AuthField.tsx'

interface SignupSelectFieldProps extends Omit<SelectProps, 'children'> {
  label: string
  icon: ReactNode
  /** Used both as value and as label. */
  options: string[]
  placeholder?: string
  error?: string
  hint?: string
}

export function SignupSelectField({
  label,
  icon,
  options,
  placeholder = 'Select…',
  error,
  hint,
  required,
  ...select
}: SignupSelectFieldProps) {
  return (
    <AuthField {...{ label, error, hint, required }} id={select.id ?? select.name}>
      {(control) => (
        <div className="tv-control-box">
          <Select
            {...select}
            {...control}
            fieldSize="md"
            className={`tv-control--with-icon ${select.value ? '' : 'tv-signup__unset'}`}
          >
            <option value="">{placeholder}</option>
            {options.map((option) => (
              <option key={option}>{option}</option>
            ))}
          </Select>
          <span aria-hidden className="tv-control-box__icon">
            {icon}
          </span>
        </div>
      )}
    </AuthField>
  )
}
