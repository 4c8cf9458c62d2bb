import { isListKnown } from '../core/listState.ts'
import type { CalendarListItem } from '../data/calendar.ts'
import { Card } from '../shell/kit/Card.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import type { ListRows } from '../shell/kit/lists/listRows.ts'
import { SkeletonBlock } from '../shell/kit/SkeletonBlock.tsx'

const TEXTS = { loading: 'Loading calendar…', error: 'Failed to load calendar' }

interface CalendarStateProps {
  list: ListRows<CalendarListItem>
  /** Whether to show the placeholder of a month instead of a year. */
  isMonth: boolean
}

/** Shown while the dates are loading or could not be loaded. An empty calendar still shows its holidays. */
export function CalendarState({ list, isMonth }: CalendarStateProps) {
  if (isListKnown(list)) return null
  return (
    <Card>
      <ListPanel
        list={list}
        things="calendar dates"
        texts={TEXTS}
        skeleton={
          <div
            role="status"
            aria-label={TEXTS.loading}
            className={isMonth ? 'tv-calendar-loading' : 'tv-calendar-loading tv-year'}
          >
            {Array.from({ length: isMonth ? 1 : 12 }, (_, part) => (
              <SkeletonBlock key={part} className={isMonth ? 'tv-month-loading' : 'tv-year-month-loading'} />
            ))}
          </div>
        }
      />
    </Card>
  )
}
