import { useEffect, useRef } from 'react'
import { twoDigits } from '../../../core/format/twoDigits.ts'
import { showChosen } from '../panels/showChosen.ts'
import { walkOptions } from '../panels/typeAhead.ts'

interface TimeColumnProps {
  head: string
  label: string
  options: number[]
  selected: number
  onSelect: (option: number) => void
}

export function TimeColumn({ head, label, options, selected, onSelect }: TimeColumnProps) {
  const list = useRef<HTMLDivElement>(null)
  // In an effect, because the list can only scroll once the panel around it is open.
  useEffect(() => showChosen(list.current), [])

  return (
    <div className="tv-date-time__column">
      <span aria-hidden="true" className="tv-date-time__head">
        {head}
      </span>
      <div
        ref={list}
        role="listbox"
        tabIndex={-1}
        aria-label={label}
        className="tv-date-time__list"
        onKeyDown={walkOptions}
      >
        {options.map((option) => (
          <button
            key={option}
            type="button"
            role="option"
            aria-selected={option === selected}
            className="tv-date-time__option"
            onClick={() => onSelect(option)}
          >
            {twoDigits(option)}
          </button>
        ))}
      </div>
    </div>
  )
}
