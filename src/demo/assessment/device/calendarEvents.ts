/*
 * Supplies the calendar dates of this device through a keyed store. Its starting content joins the
 * demo holidays and exam dates with four school events, and readers get it through the exported
 * load function.
 */
import { createClientDataStore } from '../../../core/storage/clientStore.ts'
import type { CalendarListItem } from '../../../data/calendar.ts'
import type { EventDto, EventKind } from '../../../data/events.ts'
import { DEMO_EXAM_EVENTS, DEMO_HOLIDAYS } from './demoExams.ts'

/** A calendar date stored on this device. */
interface LocalCalendarEvent extends Pick<CalendarListItem, 'id' | 'title' | 'date'> {
  kind: EventKind
  published: boolean
  /**
   * Tells dates of the school calendar from separately created events.
   */
  source: EventDto['source']
}

const event = (id: string, title: string, date: string, kind: EventKind): LocalCalendarEvent => ({
  id,
  title,
  date,
  kind,
  published: true,
  source: 'events',
})

/**
 * Ids come from positions, so the holidays must stay first. With six holidays, the first exam date
 * has index 6 and gets 6 + 1 - 6 = 1, hence "cal-e-1".
 */
const firstEvents = (): LocalCalendarEvent[] => [
  ...[...DEMO_HOLIDAYS, ...DEMO_EXAM_EVENTS].map(({ date, title, type }, index) => ({
    id: type === 'holiday' ? `cal-h-${index + 1}` : `cal-e-${index + 1 - DEMO_HOLIDAYS.length}`,
    title,
    date,
    kind: type,
    published: true,
    source: 'calendar' as const,
  })),
  event('ev-1', 'Parents’ meeting', '2026-07-11', 'meeting'),
  event('ev-2', 'Science fair', '2026-08-28', 'function'),
  event('ev-3', 'Sports day', '2026-11-20', 'function'),
  event('ev-4', 'Annual day', '2026-12-18', 'function'),
]

const store = createClientDataStore<readonly LocalCalendarEvent[]>({
  storageKey: 'tavrin.admin.calendar-events.v1',
  eventName: 'tavrin-calendar-events-changed',
  seed: firstEvents,
  // An empty array is accepted as a calendar without dates; only a value that is not an array
  // brings the starting dates back.
  normalize: (stored) => (Array.isArray(stored) ? (stored as LocalCalendarEvent[]) : firstEvents()),
})

export const loadCalendarEvents = store.load
