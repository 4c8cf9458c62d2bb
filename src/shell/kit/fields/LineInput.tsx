import type { ComponentProps, ReactNode } from 'react'
import type { FieldChangeEvent } from './fieldChange.ts'
import { useFieldAttributes } from './fieldLabel.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'

export interface LineInputProps extends Omit<ComponentProps<'input'>, 'onChange'> {
  fieldSize?: FieldSize
  leadingIcon?: ReactNode
  onChange?: (event: FieldChangeEvent) => void
}

/**
 * A single-line input. Most hold names and numbers, which browsers would underline as misspelt; set `spellCheck` for
 * titles, notes and reasons. Unlike `TextInput`, it does not import the calendar, which the sign-in page doesn't need.
 */
export function LineInput({ fieldSize = 'md', leadingIcon, className = '', ...rest }: LineInputProps) {
  const classes = [FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES[fieldSize], leadingIcon && 'tv-control--with-icon']
  const input = (
    <input
      {...useFieldAttributes()}
      spellCheck={false}
      {...rest}
      className={`${classes.filter(Boolean).join(' ')} ${className}`}
    />
  )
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
