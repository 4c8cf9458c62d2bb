import { ChevronDown } from 'lucide-react'
import { type KeyboardEvent, useId, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { opensPanel } from '../panels/floating.ts'
import { focusChosen } from '../panels/moveFocus.ts'
import { SelectList } from './SelectList.tsx'

export interface CompactSelectProps {
  'aria-label': string
  value: string
  options: readonly { value: string; label: string }[]
  onChange: (value: string) => void
  className?: string
}

/** A small select for the head of a calendar. */
export function CompactSelect({
  'aria-label': ariaLabel,
  value,
  options,
  onChange,
  className = '',
}: CompactSelectProps) {
  const id = useId()
  const listId = `${id}-listbox`
  const trigger = useRef<HTMLButtonElement>(null)
  const list = useRef<HTMLDivElement>(null)
  const [open, setOpen] = useState(false)
  const shown = options.find((option) => option.value === value)?.label ?? 'Select…'

  function enterList() {
    flushSync(() => setOpen(true))
    focusChosen(list.current)
  }

  function enterListByKey(event: KeyboardEvent) {
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return
    event.preventDefault()
    enterList()
  }

  return (
    <>
      <button
        {...opensPanel(listId, open)}
        ref={trigger}
        type="button"
        id={id}
        aria-label={`${ariaLabel}: ${shown}`}
        aria-haspopup="listbox"
        className={`tv-compact-select ${className}`}
        // Enter and the space bar click without a pointer.
        onClick={({ detail }) => (detail === 0 && !open ? enterList() : setOpen(!open))}
        onKeyDown={enterListByKey}
      >
        <span className="tv-truncate">{shown}</span>
        <ChevronDown aria-hidden="true" className="tv-select__chevron" />
      </button>
      {open && (
        <SelectList
          id={listId}
          ref={list}
          trigger={trigger}
          labelledBy={id}
          groups={[{ options }]}
          value={value}
          onChoose={(next) => {
            onChange(next)
            setOpen(false)
          }}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  )
}
