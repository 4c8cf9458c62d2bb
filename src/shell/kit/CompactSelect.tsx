import { ChevronDown } from 'lucide-react'
import { useId, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useDismiss } from './floating.ts'
import { focusChosen } from './moveFocus.ts'
import { OptionButton } from './OptionButton.tsx'
import { showChosen } from './showChosen.ts'
import { walkOptions } from './typeAhead.ts'

export interface CompactSelectProps {
  'aria-label': string
  value: string
  options: readonly { value: string; label: string }[]
  onChange: (value: string) => void
  className?: string
}

/** A small select whose list stays inside the panel around it. */
export function CompactSelect({
  'aria-label': ariaLabel,
  value,
  options,
  onChange,
  className = '',
}: CompactSelectProps) {
  const id = useId()
  const wrapper = useRef<HTMLDivElement>(null)
  const trigger = useRef<HTMLButtonElement>(null)
  const list = useRef<HTMLDivElement>(null)
  const [open, setOpen] = useState(false)
  useLayoutEffect(() => showChosen(list.current), [open])
  const shown = options.find((option) => option.value === value)?.label ?? 'Select…'

  function close() {
    if (wrapper.current?.contains(document.activeElement)) trigger.current?.focus()
    setOpen(false)
  }
  useDismiss(open, (target) => wrapper.current?.contains(target) ?? false, close)

  return (
    <div ref={wrapper} className={`tv-compact-select ${className}`}>
      <button
        ref={trigger}
        type="button"
        id={id}
        aria-label={`${ariaLabel}: ${shown}`}
        aria-haspopup="listbox"
        aria-expanded={open}
        className="tv-compact-select__trigger"
        onPointerDown={(event) => event.stopPropagation()}
        onClick={(event) => {
          event.stopPropagation()
          setOpen(!open)
        }}
        onKeyDown={(event) => {
          if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return
          event.preventDefault()
          flushSync(() => setOpen(true))
          focusChosen(list.current)
        }}
      >
        <span className="tv-truncate">{shown}</span>
        <ChevronDown aria-hidden="true" className="tv-select__chevron" />
      </button>
      {open && (
        <div
          ref={list}
          role="listbox"
          tabIndex={-1}
          aria-labelledby={id}
          data-state="open"
          className="tv-themed-menu tv-compact-select__list"
          onPointerDown={(event) => event.stopPropagation()}
          onKeyDown={walkOptions}
        >
          {options.map((option) => (
            <OptionButton
              key={option.value}
              selected={option.value === value}
              onClick={() => {
                onChange(option.value)
                close()
              }}
            >
              {option.label}
            </OptionButton>
          ))}
        </div>
      )}
    </div>
  )
}
