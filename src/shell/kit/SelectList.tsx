import { type KeyboardEvent, type RefObject, useId, useLayoutEffect } from 'react'
import { createPortal } from 'react-dom'
import { useDismiss, usePlacement } from './floating.ts'
import { closeByTab } from './moveFocus.ts'
import { OptionButton } from './OptionButton.tsx'
import type { SelectOptionGroup } from './selectOptions.ts'
import { placeSelectList } from './selectPlacement.ts'
import { showChosen } from './showChosen.ts'
import { walkOptions } from './typeAhead.ts'

interface SelectListProps {
  id: string
  ref: RefObject<HTMLDivElement | null>
  trigger: RefObject<HTMLButtonElement | null>
  labelledBy: string
  groups: SelectOptionGroup[]
  value: string
  onChoose: (value: string) => void
  onClose: () => void
}

/** The open list of a select, floating above everything. */
export function SelectList({ id, ref, trigger, labelledBy, groups, value, onChoose, onClose }: SelectListProps) {
  const groupId = useId()
  const placement = usePlacement(
    true,
    (viewport) => trigger.current && placeSelectList(trigger.current.getBoundingClientRect(), viewport),
  )
  useDismiss(true, (target) => [trigger, ref].some(({ current }) => current?.contains(target)), onClose)

  const isPlaced = placement !== null
  useLayoutEffect(() => {
    if (isPlaced) showChosen(ref.current)
  }, [ref, isPlaced])

  function onKeyDown(event: KeyboardEvent<HTMLDivElement>) {
    walkOptions(event)
    closeByTab(event, onClose)
  }

  if (!placement) return null
  return createPortal(
    <div
      id={id}
      ref={ref}
      role="listbox"
      tabIndex={-1}
      aria-labelledby={labelledBy}
      data-state="open"
      className="tv-themed-menu"
      style={placement}
      onKeyDown={onKeyDown}
    >
      {groups.map((group, index) => (
        <div
          // Groups have no other identity.
          key={index}
          role={group.label ? 'group' : 'presentation'}
          aria-labelledby={group.label ? `${groupId}-${index}` : undefined}
          className="tv-select__group"
        >
          {group.label && (
            <div id={`${groupId}-${index}`} role="presentation" className="tv-menu-head">
              {group.label}
            </div>
          )}
          {group.options.map((option, place) => (
            <OptionButton
              // Two people may share a name, and so a value.
              key={place}
              selected={option.value === value}
              disabled={option.disabled}
              onClick={() => onChoose(option.value)}
            >
              {option.label}
            </OptionButton>
          ))}
        </div>
      ))}
      {groups.every(({ options }) => options.length === 0) && <p className="tv-menu-empty">No options</p>}
    </div>,
    document.body,
  )
}
