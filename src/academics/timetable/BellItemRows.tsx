import { Coffee, Plus, RotateCcw, Utensils } from 'lucide-react'
import { Button } from '../../shell/kit/Button.tsx'
import { BellItemRow } from './BellItemRow.tsx'
import type { ScheduleFieldProps } from './BellScheduleEditor.tsx'
import {
  appendBreak,
  appendPeriod,
  moveBellItem,
  removeBellItem,
  updateBellItem,
  validateBellItems,
} from './bellItems.ts'
import { type BellItem, rebuildBellItems } from './bellSchedule.ts'
import { withBellItems } from './scheduleEdits.ts'

export function BellItemRows({ value, onChange }: ScheduleFieldProps) {
  const { bellItems, periodDurationMins, lunchDurationMins } = value
  const set = (items: BellItem[]) => onChange(withBellItems(value, items))
  return (
    <>
      {bellItems.length > 0 && (
        <ol className="tv-bell-rows">
          {bellItems.map((item, index) => (
            <BellItemRow
              key={item.id}
              item={item}
              position={index + 1}
              onChange={(changes) => set(updateBellItem(bellItems, item.id, changes))}
              onMove={(delta) => set(moveBellItem(bellItems, item.id, delta))}
              onRemove={() => set(removeBellItem(bellItems, item.id))}
            />
          ))}
        </ol>
      )}
      <ul aria-live="polite" className="tv-schedule-issues">
        {validateBellItems(bellItems).map(({ severity, message }) => (
          <li key={message} className={severity === 'error' ? 'tv-danger-text' : 'tv-warning-text'}>
            {message}
          </li>
        ))}
      </ul>
      <div className="tv-row">
        <Button type="button" size="sm" onClick={() => set(appendPeriod(bellItems, periodDurationMins))}>
          <Plus aria-hidden="true" /> Period
        </Button>
        <Button type="button" size="sm" onClick={() => set(appendBreak(bellItems, 'Morning Break'))}>
          <Coffee aria-hidden="true" /> Morning break
        </Button>
        <Button type="button" size="sm" onClick={() => set(appendBreak(bellItems, 'Lunch', lunchDurationMins))}>
          <Utensils aria-hidden="true" /> Lunch
        </Button>
        <span className="tv-grow" />
        <Button type="button" size="sm" variant="outline" onClick={() => onChange(rebuildBellItems(value))}>
          <RotateCcw aria-hidden="true" /> Rebuild
        </Button>
      </div>
    </>
  )
}
