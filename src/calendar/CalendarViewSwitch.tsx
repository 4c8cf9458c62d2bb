import { ChevronLeft, ChevronRight } from 'lucide-react'
import { SegmentedControl } from '../shell/kit/fields/SegmentedControl.tsx'
import { IconButton } from '../shell/kit/IconButton.tsx'
import type { ShownDate } from './shownDate.ts'

const VIEWS = [
  { value: 'year', label: 'Yearly view' },
  { value: 'month', label: 'Monthly view' },
]

interface CalendarViewSwitchProps extends Pick<ShownDate, 'year' | 'month'> {
  /** "2026-06". In another year, the monthly view opens with the same month. */
  currentMonth: string
  onShow: (date: string) => void
}

export function CalendarViewSwitch({ year, month, currentMonth, onShow }: CalendarViewSwitchProps) {
  const step = (years: number) => onShow(String(Number(year) + years))
  return (
    <div className="tv-row">
      <SegmentedControl
        label="View"
        value={month ? 'month' : 'year'}
        options={VIEWS}
        onChange={(view) => onShow(view === 'year' ? year : year + currentMonth.slice(4))}
      />
      {!month && (
        <div className="tv-row">
          <IconButton label="Previous year" size="sm" onClick={() => step(-1)}>
            <ChevronLeft />
          </IconButton>
          <strong className="tv-number">{year}</strong>
          <IconButton label="Next year" size="sm" onClick={() => step(1)}>
            <ChevronRight />
          </IconButton>
        </div>
      )}
    </div>
  )
}
