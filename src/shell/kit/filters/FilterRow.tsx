import { ChevronRight } from 'lucide-react'
import { useRef } from 'react'
import { takeFocus } from '../panels/takeFocus.ts'
import { type FilterGroup, filterChipText, isFilterActive } from './filterGroups.ts'

/** On its way to a value, the pointer crosses other filters. They only open once it rests on them. */
const REST_MS = 100

interface FilterRowProps {
  group: FilterGroup
  isChosen: boolean
  /** Opens the filter on hover, without a click. */
  opensOnHover: boolean
  takesFocus: boolean
  onChoose: () => void
}

/** One filter of the menu, and what it is set to. */
export function FilterRow({ group, isChosen, opensOnHover, takesFocus, onChoose }: FilterRowProps) {
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined)
  return (
    <button
      type="button"
      role="menuitem"
      ref={takesFocus ? takeFocus : undefined}
      aria-haspopup="menu"
      aria-expanded={isChosen}
      className="tv-menu-item tv-filters__row"
      onPointerEnter={() => {
        if (opensOnHover) rest.current = setTimeout(onChoose, REST_MS)
      }}
      onPointerLeave={() => clearTimeout(rest.current)}
      onFocus={onChoose}
      onClick={onChoose}
    >
      <span className="tv-truncate tv-grow">{group.label}</span>
      {isFilterActive(group) && <span className="tv-truncate tv-filters__row-value">{filterChipText(group)}</span>}
      <ChevronRight aria-hidden="true" />
    </button>
  )
}
