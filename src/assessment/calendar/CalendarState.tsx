import type { CalendarListItem } from '../../data/calendar.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import type { ListRows } from '../../shell/kit/listRows.ts'
import { SkeletonBlock } from '../../shell/kit/SkeletonBlock.tsx'

const TEXTS = { loading: 'Loading calendar…', error: 'Failed to load calendar' }

/** Why dates are missing. A calendar without any is none of these: it has its holidays. */
export function CalendarState({ list }: { list: ListRows<CalendarListItem> }) {
  if (list.status === 'ready' || list.status === 'empty') return null
  return (
    <Card>
      <ListPanel
        list={list}
        things="calendar dates"
        texts={TEXTS}
        skeleton={
          <div role="status" aria-label={TEXTS.loading} className="tv-year">
            {Array.from({ length: 12 }, (_, month) => (
              <SkeletonBlock key={month} className="tv-year-month tv-year-month--loading" />
            ))}
          </div>
        }
      >
        {() => null}
      </ListPanel>
    </Card>
  )
}
