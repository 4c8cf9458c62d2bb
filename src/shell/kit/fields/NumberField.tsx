import type { ComponentProps } from 'react'
import { formatNumber } from '../../../core/format/numbers.ts'
import { useFieldAttributes } from './fieldLabel.ts'
import { FIELD_CONTROL_CLASSES, FIELD_SIZE_CLASSES, type FieldSize } from './fieldLook.ts'
import { type NumberLimits, numberProblem, parseNumberText } from './numberText.ts'
import { selectText } from './selectText.ts'
import { useTypedText } from './useTypedText.ts'

type InputProps = Omit<
  ComponentProps<'input'>,
  'type' | 'name' | 'value' | 'defaultValue' | 'onChange' | 'onMouseDown' | 'min' | 'max'
>

interface NumberFieldProps extends InputProps, Partial<NumberLimits> {
  fieldSize?: FieldSize
  /** Null while the field is empty. */
  value: number | null
  onChange?: (event: { target: { value: number | null } }) => void
}

/** An amount, a mark, a count. Neither the wheel nor the arrow keys change it, unlike a native number field. */
export function NumberField({
  fieldSize = 'md',
  className = '',
  value,
  onChange,
  onFocus,
  onBlur,
  ref,
  min = 0,
  // The last digits of a larger number could be lost in rounding.
  max = 999_999_999_999,
  decimals = 0,
  ...rest
}: NumberFieldProps) {
  const limits = { min, max, decimals }
  const attributes = { ...useFieldAttributes(), ...rest }
  const typed = useTypedText({
    value,
    textOf: (number) => String(number ?? ''),
    problemOf: (text) => numberProblem(text, limits),
    ref,
  })

  function type(text: string) {
    typed.type(text)
    const number = parseNumberText(text)
    if (!numberProblem(text, limits) && number !== value) onChange?.({ target: { value: number } })
  }

  return (
    <input
      {...attributes}
      ref={typed.input}
      type="text"
      // Some phones have no minus on their numeric keyboard.
      inputMode={min < 0 ? 'text' : decimals > 0 ? 'decimal' : 'numeric'}
      autoComplete="off"
      aria-invalid={typed.isWrong || attributes['aria-invalid']}
      value={typed.text ?? (value === null ? '' : formatNumber(value, decimals))}
      className={`${FIELD_CONTROL_CLASSES} ${FIELD_SIZE_CLASSES[fieldSize]} tv-control--number ${className}`}
      onChange={({ target }) => type(target.value)}
      onFocus={(event) => {
        typed.enter()
        onFocus?.(event)
      }}
      onMouseDown={({ currentTarget }) => {
        // Otherwise typing 2000 into a "0" would give 20000.
        if (currentTarget.value === '0') selectText(currentTarget)
      }}
      onBlur={(event) => {
        typed.leave()
        onBlur?.(event)
      }}
    />
  )
}
