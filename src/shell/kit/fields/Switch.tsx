import type { ComponentProps, ReactNode } from 'react'

interface SwitchProps extends Omit<ComponentProps<'input'>, 'type' | 'role' | 'onChange'> {
  label: ReactNode
  /** Hides the label from view. Screen readers still read it. */
  hidesLabel?: boolean
  checked: boolean
  onChange: (checked: boolean) => void
}

/** Takes effect at once, unlike a `Checkbox`, which waits for its form to be saved. */
export function Switch({ label, hidesLabel = false, checked, onChange, className = '', ...rest }: SwitchProps) {
  return (
    <label className={`tv-switch ${className}`}>
      <span className={hidesLabel ? 'tv-visually-hidden' : undefined}>{label}</span>
      <input
        {...rest}
        type="checkbox"
        role="switch"
        checked={checked}
        aria-checked={checked}
        className="tv-switch__track"
        onChange={({ target }) => onChange(target.checked)}
      />
    </label>
  )
}
