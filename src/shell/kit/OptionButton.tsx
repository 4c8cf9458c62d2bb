import { Check } from 'lucide-react'
import type { ReactNode } from 'react'

export interface OptionButtonProps {
  selected: boolean
  disabled?: boolean
  /** "menuitemradio" inside a menu, which says "checked" instead of "selected". */
  role?: 'option' | 'menuitemradio'
  onClick: () => void
  children: ReactNode
}

/** One value to choose in a floating list. */
export function OptionButton({ selected, disabled, role = 'option', onClick, children }: OptionButtonProps) {
  return (
    <button
      type="button"
      role={role}
      aria-selected={role === 'option' ? selected : undefined}
      aria-checked={role === 'menuitemradio' ? selected : undefined}
      disabled={disabled}
      className={`tv-option ${selected ? 'tv-option--selected' : ''}`}
      onClick={onClick}
    >
      <span className="tv-truncate">{children}</span>
      {selected && <Check aria-hidden="true" />}
    </button>
  )
}
