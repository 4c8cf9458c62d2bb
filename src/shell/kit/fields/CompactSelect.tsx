import { ChevronDown } from 'lucide-react'
import { useId } from 'react'
import { opensPanel } from '../panels/floating.ts'
import { SelectList } from './SelectList.tsx'
import { useSelectList } from './useSelectList.ts'

interface CompactSelectProps {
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
  const { trigger, list, open, close, enterListByKey, toggle } = useSelectList()
  const shown = options.find((option) => option.value === value)?.label ?? 'Select…'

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
        onClick={toggle}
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
            close()
          }}
          onClose={close}
        />
      )}
    </>
  )
}
