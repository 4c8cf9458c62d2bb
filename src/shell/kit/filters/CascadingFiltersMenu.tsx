import { Funnel, X } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { FiltersPanel } from './FiltersPanel.tsx'
import { type FilterGroup, filterChipText, filterClearValue, isFilterActive } from './filterGroups.ts'
import { type FiltersMenu, useFiltersMenu } from './useFiltersMenu.ts'

interface CascadingFiltersMenuProps {
  groups: readonly FilterGroup[]
  label?: string
  className?: string
  disabled?: boolean
  /** From `useFiltersMenu`, if the page has another button that opens this menu. */
  menu?: FiltersMenu
  /** Shown in the menu below the filters. */
  children?: ReactNode
}

/** All filters of a list behind one button, and a chip for each that is set. */
export function CascadingFiltersMenu({
  groups,
  label = 'Filters',
  className = '',
  disabled,
  menu: shared,
  children,
}: CascadingFiltersMenuProps) {
  const own = useFiltersMenu()
  const menu = shared ?? own
  const trigger = useRef<HTMLButtonElement>(null)
  const active = groups.filter(isFilterActive)

  return (
    <div className={`tv-filters ${className}`}>
      <button
        {...menu.button}
        ref={trigger}
        type="button"
        disabled={disabled}
        className={`tv-filters__trigger ${menu.openedBy || active.length > 0 ? 'tv-filters__trigger--active' : ''}`}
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
      {menu.openedBy && (
        <FiltersPanel menu={menu} trigger={trigger} label={label} groups={groups}>
          {children}
        </FiltersPanel>
      )}
    </div>
  )
}
