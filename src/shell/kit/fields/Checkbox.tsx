import type { ComponentProps, ReactNode } from 'react'

type InputProps = Omit<ComponentProps<'input'>, 'type' | 'role' | 'checked' | 'onChange' | 'ref'>

interface CheckboxProps extends InputProps {
  label: ReactNode
  /** A quieter line under the label. */
  hint?: ReactNode
  /** "some" when only some of the rows below are ticked. A click then ticks all. */
  checked: boolean | 'some'
  onChange: (checked: boolean) => void
}

export function Checkbox({ label, hint, checked, onChange, className = '', ...rest }: CheckboxProps) {
  return (
    <label className={`tv-checkbox ${className}`}>
      <input
        {...rest}
        ref={(input) => {
          if (input) input.indeterminate = checked === 'some'
        }}
        type="checkbox"
        checked={checked === true}
        onChange={({ target }) => onChange(target.checked)}
      />
      <span className="tv-checkbox__text">
        {label}
        {hint && <span className="tv-checkbox__hint">{hint}</span>}
      </span>
    </label>
  )
}
