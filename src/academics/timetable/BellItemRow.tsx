import { ArrowDown, ArrowUp, Trash2 } from 'lucide-react'
import type { MouseEvent } from 'react'
import { flushSync } from 'react-dom'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import type { BellItem } from './bellSchedule.ts'
import { changesToKind } from './scheduleEdits.ts'

interface BellItemRowProps {
  item: BellItem
  /** The row's position in the list, starting at 1. */
  position: number
  onChange: (changes: Partial<BellItem>) => void
  onMove: (delta: number) => void
  onRemove: () => void
}

export function BellItemRow({ item, position, onChange, onMove, onRemove }: BellItemRowProps) {
  /** Moving a row in the DOM loses the focus, so restore it for the next key press. */
  const moveBy = (delta: number) => (event: MouseEvent<HTMLElement>) => {
    const button = event.currentTarget
    flushSync(() => onMove(delta))
    button.focus()
  }

  function remove({ currentTarget }: MouseEvent<HTMLElement>) {
    const row = currentTarget.closest('li')
    const neighbour = row?.nextElementSibling ?? row?.previousElementSibling
    flushSync(onRemove)
    neighbour?.querySelector<HTMLElement>('.tv-bell-row__actions > :last-child')?.focus()
  }

  return (
    <li aria-label={item.label} className={`tv-bell-row ${item.kind === 'break' ? 'tv-bell-row--break' : ''}`}>
      <Select
        aria-label="Kind"
        value={item.kind}
        onChange={({ target }) => onChange(changesToKind(item, target.value as BellItem['kind'], position))}
      >
        <option value="period">Period</option>
        <option value="break">Break</option>
      </Select>
      <TextInput
        aria-label="Label"
        fieldSize="compact"
        className="tv-bell-row__name"
        value={item.label}
        onChange={({ target }) => onChange({ label: target.value })}
      />
      <span className="tv-bell-row__times">
        <TextInput
          type="time"
          aria-label="Start"
          fieldSize="compact"
          value={item.start}
          onChange={({ target }) => onChange({ start: target.value })}
        />
        to
        <TextInput
          type="time"
          aria-label="End"
          fieldSize="compact"
          value={item.end}
          onChange={({ target }) => onChange({ end: target.value })}
        />
      </span>
      <span className="tv-bell-row__actions">
        <IconButton label="Move up" size="sm" onClick={moveBy(-1)}>
          <ArrowUp />
        </IconButton>
        <IconButton label="Move down" size="sm" onClick={moveBy(1)}>
          <ArrowDown />
        </IconButton>
        <IconButton label="Remove" size="sm" onClick={remove}>
          <Trash2 />
        </IconButton>
      </span>
    </li>
  )
}
