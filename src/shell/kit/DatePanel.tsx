import { type RefObject, useRef } from 'react'
import { createPortal } from 'react-dom'
import type { DateKey } from '../../core/format/dates.ts'
import { Button } from './Button.tsx'
import { placeDatePanel } from './datePlacement.ts'
import { useDismiss, usePlacement, type Viewport } from './floating.ts'
import { MonthCalendar } from './MonthCalendar.tsx'
import { closeByTab } from './moveFocus.ts'
import { useCalendarMonth } from './useCalendarMonth.ts'

interface DatePanelProps {
  field: RefObject<HTMLElement | null>
  value: DateKey
  min: DateKey
  max: DateKey
  onPick: (day: DateKey) => void
  onClose: () => void
}

/** The calendar that floats beside an open date field. */
export function DatePanel({ field, value, min, max, onPick, onClose }: DatePanelProps) {
  const panel = useRef<HTMLDivElement>(null)
  const [month, setMonth] = useCalendarMonth(value)
  const place = (viewport: Viewport) => {
    const size = { width: panel.current?.offsetWidth ?? 300, height: panel.current?.offsetHeight ?? 340 }
    return field.current && placeDatePanel(field.current.getBoundingClientRect(), viewport, size)
  }
  // Months differ in their number of weeks.
  const placement = usePlacement(true, place, month.getTime())
  useDismiss(true, (target) => [field, panel].some(({ current }) => current?.contains(target)), close)

  function close() {
    // Not to the input, which would call up the keyboard of a phone.
    if (panel.current?.contains(document.activeElement)) field.current?.querySelector('button')?.focus()
    onClose()
  }

  function pick(day: DateKey) {
    onPick(day)
    close()
  }

  return createPortal(
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- only leads the focus out again
    <div
      ref={panel}
      role="dialog"
      aria-label="Choose date"
      data-state="open"
      className="tv-themed-menu tv-date-panel"
      style={placement ?? undefined}
      onKeyDown={(event) => closeByTab(event, close)}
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
    </div>,
    document.body,
  )
}
