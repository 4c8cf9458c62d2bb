import { type KeyboardEvent, type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react'
import { FloatingPanel } from '../panels/FloatingPanel.tsx'
import { moveFocusByKey } from '../panels/moveFocus.ts'
import { showChosen } from '../panels/showChosen.ts'
import { walkOptions } from '../panels/typeAhead.ts'
import { usePhone } from '../useMediaQuery.ts'
import { FilterRow } from './FilterRow.tsx'
import { FilterValuePane } from './FilterValuePane.tsx'
import { clearAllFilters, type FilterGroup, isFilterActive } from './filterGroups.ts'
import type { FiltersMenu } from './useFiltersMenu.ts'

interface FiltersPanelProps {
  menu: FiltersMenu
  /** The button beside which the menu opens. */
  trigger: RefObject<HTMLButtonElement | null>
  label: string
  groups: readonly FilterGroup[]
  children?: ReactNode
}

/** The open filters menu: filters on the left, the values of the chosen one beside them, or below it on phones. */
export function FiltersPanel({ menu, trigger, label, groups, children }: FiltersPanelProps) {
  const phone = usePhone()
  const box = useRef<HTMLDivElement>(null)
  const pane = useRef<HTMLDivElement>(null)
  const [chosenId, setChosenId] = useState<string | null>(null)
  const chosen = groups.find(({ id }) => id === chosenId) ?? groups[0]
  useLayoutEffect(() => showChosen(pane.current), [chosen?.id])

  function onMenuKey(event: KeyboardEvent<HTMLElement>) {
    if (event.key !== 'ArrowRight') return moveFocusByKey(event)
    event.preventDefault()
    pane.current?.querySelector<HTMLElement>('button, input')?.focus()
  }

  function onPaneKey(event: KeyboardEvent<HTMLElement>) {
    // Text boxes and calendars use the arrow keys themselves.
    if (chosen?.kind === 'date' || chosen?.kind === 'text') return
    if (event.key !== 'ArrowLeft') return walkOptions(event)
    event.preventDefault()
    box.current?.querySelector<HTMLElement>('[aria-expanded="true"]')?.focus()
  }

  return (
    <FloatingPanel id={menu.id} anchor={trigger} gap={6} className="tv-filters__panes" onClose={menu.close}>
      <div className="tv-themed-menu tv-filters__menu">
        <div ref={box} role="menu" tabIndex={-1} aria-label={label} onKeyDown={phone ? undefined : onMenuKey}>
          <div role="presentation" className="tv-filters__head">
            {label}
            {groups.some(isFilterActive) && (
              <button
                type="button"
                role="menuitem"
                className="tv-filters__clear"
                onClick={() => clearAllFilters(groups)}
              >
                Clear all
              </button>
            )}
          </div>
          {groups.map((group, index) => (
            <div key={group.id} role="presentation">
              <FilterRow
                group={group}
                isChosen={group === chosen}
                opensOnHover={!phone}
                takesFocus={menu.openedBy === 'keyboard' && index === 0}
                onChoose={() => setChosenId(group.id)}
              />
              {phone && group === chosen && (
                <div role="group" aria-label={group.label} className="tv-filters__inline">
                  <FilterValuePane group={group} />
                </div>
              )}
            </div>
          ))}
        </div>
        {children}
      </div>
      {!phone && chosen && (
        <div
          ref={pane}
          role="menu"
          tabIndex={-1}
          aria-label={chosen.label}
          className={`tv-themed-menu tv-filters__menu tv-filters__pane ${chosen.kind === 'date' ? 'tv-filters__pane--date' : ''}`}
          onKeyDown={onPaneKey}
        >
          <div role="presentation" className="tv-filters__head">
            {chosen.label}
          </div>
          <div key={chosen.id} role="presentation">
            <FilterValuePane group={chosen} />
          </div>
        </div>
      )}
    </FloatingPanel>
  )
}
