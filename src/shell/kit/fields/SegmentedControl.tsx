import { useEffect, useRef } from 'react'
import { moveFocusByKey } from '../panels/moveFocus.ts'
import { showChosen } from '../panels/showChosen.ts'

interface SegmentedOption<Value extends string | number = string> {
  value: Value
  label: string
}

interface SegmentedControlProps<Value extends string | number> {
  /** Name of the choice for screen readers: "People", "Status". */
  label: string
  value: Value
  onChange: (value: Value) => void
  options: readonly SegmentedOption<Value>[]
  disabled?: boolean
  className?: string
}

export function SegmentedControl<Value extends string | number>({
  label,
  value,
  onChange,
  options,
  disabled,
  className = '',
}: SegmentedControlProps<Value>) {
  const row = useRef<HTMLDivElement>(null)
  // The URL may choose an option that is scrolled out of view. In a dialog, nothing can scroll before the dialog is
  // open, so this is an effect and not a layout effect.
  useEffect(() => showChosen(row.current), [value])

  return (
    <div ref={row} className={`tv-segmented-scroll ${className}`}>
      <div role="tablist" tabIndex={-1} aria-label={label} className="tv-segmented" onKeyDown={moveFocusByKey}>
        {options.map((option) => (
          <button
            key={option.value}
            type="button"
            role="tab"
            aria-selected={option.value === value}
            disabled={disabled}
            className="tv-segmented__option"
            onClick={() => onChange(option.value)}
          >
            {option.label}
          </button>
        ))}
      </div>
    </div>
  )
}
