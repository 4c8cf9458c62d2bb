import { type KeyboardEvent, type RefObject, useId, useLayoutEffect } from 'react'
import { FloatingPanel } from '../panels/FloatingPanel.tsx'
import { showChosen } from '../panels/showChosen.ts'
import { walkOptions } from '../panels/typeAhead.ts'
import { OptionButton } from './OptionButton.tsx'
import type { SelectOptionGroup } from './selectOptions.ts'

interface SelectListProps {
  id: string
  ref: RefObject<HTMLDivElement | null>
  trigger: RefObject<HTMLButtonElement | null>
  labelledBy: string
  groups: readonly SelectOptionGroup[]
  value: string
  onChoose: (value: string) => void
  onClose: () => void
}

/** The open list of a select, floating above everything. */
export function SelectList({ id, ref, trigger, labelledBy, groups, value, onChoose, onClose }: SelectListProps) {
  const groupId = useId()
  useLayoutEffect(() => showChosen(ref.current), [ref])

  /** Tab chooses the focused option and moves on from the field, as in a native list. */
  function takeByTab({ key }: KeyboardEvent) {
    const option = document.activeElement
    if (key !== 'Tab' || !(option instanceof HTMLButtonElement)) return
    trigger.current?.focus()
    if (option.ariaSelected === 'true') onClose()
    else option.click()
  }

  return (
    <FloatingPanel
      id={id}
      ref={ref}
      anchor={trigger}
      limit={280}
      role="listbox"
      tabIndex={-1}
      aria-labelledby={labelledBy}
      className="tv-select__list"
      onKeyDown={(event) => {
        walkOptions(event)
        takeByTab(event)
      }}
      onClose={onClose}
    >
      {groups.map((group, index) => (
        <div
          // Groups have no id, so use the index as the key.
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
              // Two people may share a name, and so a value, so use the index as the key.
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
    </FloatingPanel>
  )
}
