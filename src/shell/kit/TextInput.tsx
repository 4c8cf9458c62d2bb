import type { ComponentProps, ReactNode } from 'react'
import { DateField } from './DateField.tsx'
import type { FieldChangeEvent } from './fieldChange.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'

export interface TextInputProps extends Omit<ComponentProps<'input'>, 'onChange'> {
  fieldSize?: FieldSize
  leadingIcon?: ReactNode
  onChange?: (event: FieldChangeEvent) => void
}

/** With type "date" it is the kit's own date field, which has no room for a leading icon. */
export function TextInput({ fieldSize = 'md', leadingIcon, type, className = '', ...rest }: TextInputProps) {
  if (type === 'date') return <DateField {...rest} fieldSize={fieldSize} className={className} />

  const classes = [FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES[fieldSize], leadingIcon && 'tv-control--with-icon']
  const input = <input {...rest} type={type} className={`${classes.filter(Boolean).join(' ')} ${className}`} />
  if (!leadingIcon) return input
  return (
    <div className="tv-control-box">
      <span aria-hidden="true" className="tv-control-box__icon">
        {leadingIcon}
      </span>
      {input}
    </div>
  )
}
