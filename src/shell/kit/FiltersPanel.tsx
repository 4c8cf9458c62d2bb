import { type KeyboardEvent, type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { useTextFactor } from '../textSize.tsx'
import { FilterRow } from './FilterRow.tsx'
import { FilterValuePane } from './FilterValuePane.tsx'
import { clearAllFilters, type FilterGroup, isFilterActive } from './filterGroups.ts'
import { placeFiltersMenu } from './filtersPlacement.ts'
import { useDismiss, usePlacement } from './floating.ts'
import { closeByTab, moveFocusByKey } from './moveFocus.ts'
import { showChosen } from './showChosen.ts'
import { walkOptions } from './typeAhead.ts'
import type { FiltersMenu } from './useFiltersMenu.ts'

interface FiltersPanelProps {
  menu: FiltersMenu
  /** Where it opens. */
  trigger: RefObject<HTMLButtonElement | null>
  label: string
  groups: readonly FilterGroup[]
  children?: ReactNode
}

/** The open filters menu: filters on the left, the values of the chosen one beside them, or below it on phones. */
export function FiltersPanel({ menu, trigger, label, groups, children }: FiltersPanelProps) {
  const textFactor = useTextFactor()
  const box = useRef<HTMLDivElement>(null)
  const pane = useRef<HTMLDivElement>(null)
  const [chosenId, setChosenId] = useState<string | null>(null)
  const chosen = groups.find(({ id }) => id === chosenId) ?? groups[0]

  // Another button may open it while the page is scrolled further down.
  useLayoutEffect(() => {
    trigger.current?.scrollIntoView({ block: 'nearest' })
  }, [trigger])
  const placement = usePlacement(
    true,
    (viewport) =>
      trigger.current &&
      placeFiltersMenu(trigger.current.getBoundingClientRect(), viewport, chosen?.kind === 'date', textFactor),
    // On a phone the first chip moves the button down, which must not come to lie below the menu.
    `${chosen?.id} ${groups.filter(isFilterActive).length}`,
  )
  const holds = (target: Node | null) => [box, pane].some(({ current }) => current?.contains(target))
  // Its buttons close it themselves.
  const isButton = (target: Node) =>
    target instanceof Element && target.closest(`[aria-controls="${menu.id}"]`) !== null
  useDismiss(true, (target) => holds(target) || isButton(target), close)

  const isPlaced = placement !== null
  useLayoutEffect(() => {
    if (isPlaced) showChosen(pane.current)
  }, [isPlaced, chosen?.id])

  function close() {
    if (holds(document.activeElement)) trigger.current?.focus()
    menu.close()
  }

  function onMenuKey(event: KeyboardEvent<HTMLElement>) {
    // Forwards the pane follows.
    if (event.shiftKey) closeByTab(event, close)
    if (event.key !== 'ArrowRight') return moveFocusByKey(event)
    event.preventDefault()
    pane.current?.querySelector<HTMLElement>('button, input')?.focus()
  }

  function onPaneKey(event: KeyboardEvent<HTMLElement>) {
    if (!event.shiftKey) closeByTab(event, close)
    // In a text box or a calendar the arrows have work of their own.
    if (chosen?.kind === 'date' || chosen?.kind === 'text') return
    if (event.key !== 'ArrowLeft') return walkOptions(event)
    event.preventDefault()
    box.current?.querySelector<HTMLElement>('[aria-expanded="true"]')?.focus()
  }

  if (!placement) return null
  const { edge, maxHeight, narrow } = placement
  return createPortal(
    <>
      <div
        ref={box}
        className="tv-themed-menu tv-filters__menu"
        style={{ ...edge, maxHeight, left: placement.left, width: placement.width }}
      >
        <div
          id={menu.id}
          role="menu"
          tabIndex={-1}
          aria-label={label}
          data-state="open"
          onKeyDown={narrow ? undefined : onMenuKey}
        >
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
                opensOnHover={!narrow}
                takesFocus={menu.openedBy === 'keyboard' && index === 0}
                onChoose={() => setChosenId(group.id)}
              />
              {narrow && group === chosen && (
                <div role="group" aria-label={group.label} className="tv-filters__inline">
                  <FilterValuePane group={group} />
                </div>
              )}
            </div>
          ))}
        </div>
        {children}
      </div>
      {!narrow && chosen && (
        <div
          ref={pane}
          role="menu"
          tabIndex={-1}
          aria-label={chosen.label}
          data-state="open"
          className="tv-themed-menu tv-filters__menu tv-filters__pane"
          style={{ ...edge, maxHeight, left: placement.paneLeft, width: placement.paneWidth }}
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
    </>,
    document.body,
  )
}
