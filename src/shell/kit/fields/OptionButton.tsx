import { Check } from 'lucide-react'
import type { ReactNode } from 'react'

interface OptionButtonProps {
  selected: boolean
  disabled?: boolean
  /** In a menu, the chosen option is "checked" and not "selected". */
  inMenu?: boolean
  onClick: () => void
  children: ReactNode
}

/** One value to choose in a floating list. */
export function OptionButton({ selected, disabled, inMenu = false, onClick, children }: OptionButtonProps) {
  return (
    <button
      type="button"
      role={inMenu ? 'menuitemradio' : 'option'}
      aria-selected={inMenu ? undefined : selected}
      aria-checked={inMenu ? selected : undefined}
      disabled={disabled}
      className={`tv-option ${selected ? 'tv-option--selected' : ''}`}
      onClick={onClick}
    >
      <span className="tv-truncate">{children}</span>
      {selected && <Check aria-hidden="true" />}
    </button>
  )
}
