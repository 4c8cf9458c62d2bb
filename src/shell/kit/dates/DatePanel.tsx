import type { RefObject } from 'react'
import type { DateKey } from '../../../core/format/dates.ts'
import { Button } from '../Button.tsx'
import { FloatingPanel } from '../panels/FloatingPanel.tsx'
import { MonthCalendar } from './MonthCalendar.tsx'
import { useCalendarMonth } from './useCalendarMonth.ts'

interface DatePanelProps {
  id: string
  field: RefObject<HTMLElement | null>
  value: DateKey
  min: DateKey
  max: DateKey
  onPick: (day: DateKey) => void
  onClose: () => void
}

/** The calendar that floats beside an open date field. */
export function DatePanel({ id, field, value, min, max, onPick, onClose }: DatePanelProps) {
  const [month, setMonth] = useCalendarMonth(value)

  function pick(day: DateKey) {
    onPick(day)
    onClose()
  }

  return (
    <FloatingPanel
      id={id}
      anchor={field}
      gap={6}
      mayCover
      role="dialog"
      aria-label="Choose date"
      className="tv-date-panel"
      onClose={onClose}
    >
      <MonthCalendar
        month={month}
        selectedIso={value || undefined}
        min={min}
        max={max}
        onMonthChange={setMonth}
        onSelect={pick}
      />
      {value && (
        <div className="tv-date-panel__footer">
          <Button type="button" variant="ghost" size="sm" onClick={() => pick('')}>
            Clear date
          </Button>
        </div>
      )}
    </FloatingPanel>
  )
}
