import { Funnel, X } from 'lucide-react'
import { useId, useRef, useState } from 'react'
import { FiltersPanel } from './FiltersPanel.tsx'
import { type FilterGroup, filterChipText, filterClearValue, isFilterActive } from './filterGroups.ts'

export interface CascadingFiltersMenuProps {
  groups: readonly FilterGroup[]
  label?: string
  className?: string
  disabled?: boolean
}

/** All filters of a list behind one button, and a chip for each that is set. */
export function CascadingFiltersMenu({
  groups,
  label = 'Filters',
  className = '',
  disabled,
}: CascadingFiltersMenuProps) {
  const id = useId()
  const trigger = useRef<HTMLButtonElement>(null)
  const [open, setOpen] = useState<'pointer' | 'keyboard' | null>(null)
  const active = groups.filter(isFilterActive)

  return (
    <div className={`tv-filters ${className}`}>
      <button
        ref={trigger}
        type="button"
        id={id}
        disabled={disabled}
        aria-haspopup="menu"
        aria-expanded={open !== null}
        className={`tv-filters__trigger ${open || active.length > 0 ? 'tv-filters__trigger--active' : ''}`}
        // A press by keyboard has no click count.
        onClick={(event) => setOpen(open ? null : event.detail === 0 ? 'keyboard' : 'pointer')}
      >
        <Funnel aria-hidden="true" />
        {label}
        {active.length > 0 && <span className="tv-filters__count">{active.length}</span>}
      </button>
      {active.map((group) => (
        <button
          key={group.id}
          type="button"
          title={`Clear ${group.label}`}
          className="tv-filters__chip"
          onClick={() => group.onChange(filterClearValue(group))}
        >
          <span className="tv-filters__chip-label">{group.label}: </span>
          <span className="tv-truncate">{filterChipText(group)}</span>
          <X aria-hidden="true" />
        </button>
      ))}
      {open && (
        <FiltersPanel
          trigger={trigger}
          label={label}
          groups={groups}
          focusFirst={open === 'keyboard'}
          onClose={() => setOpen(null)}
        />
      )}
    </div>
  )
}
