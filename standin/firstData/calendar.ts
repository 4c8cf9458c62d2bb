/*
 * Fills the calendars of two institutes with holidays, and that of the first also with school
 * dates and events. Holidays are added first, because the other dates are then chosen from the
 * school days around them. Most dates are counted from today, so the calendar looks current
 * whenever it is built. The records go through adder, which supplies defaults and marks them with
 * their source, 'calendar' or 'events'.
 */
import type { EventDto } from '../../src/data/events.ts'
import { addDays, today, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import { sectionNamed, yearOf } from './academics.ts'
import { NEEMGROVE, PEEPAL_BANK, type Place } from './place.ts'
import { schoolDaysBefore } from './schoolDays.ts'

/**
 * Month, day and title. Today must be a school day, so a holiday that falls on today is left out, and the last entry of
 * this list replaces it.
 */
const HOLIDAYS: [string, string][] = [
  ['01-01', 'New Year’s Day'],
  ['01-14', 'Makar Sankranti'],
  ['01-26', 'Republic Day'],
  ['04-14', 'Ambedkar Jayanti'],
  ['05-01', 'Labour Day'],
  ['08-15', 'Independence Day'],
  ['10-02', 'Gandhi Jayanti'],
  ['11-14', 'Children’s Day'],
  ['12-25', 'Christmas'],
  ['09-05', 'Teachers’ Day'],
]

type Entry = Pick<EventDto, 'title' | 'kind' | 'startsOn'> & Partial<EventDto>

/**
 * Takes the world, place and source once and returns a function for single entries. The id is made
 * of source and title, so a title may occur once per source in an institute. The entry is spread
 * last and overrides the defaults.
 */
const adder =
  (world: World, { id, instituteId }: Place, source: EventDto['source']) =>
  (entry: Entry) =>
    world.events.add({
      id: id(`${source}/${entry.title}`),
      instituteId,
      source,
      customKindLabel: null,
      endsOn: null,
      startTime: null,
      endTime: null,
      audienceScope: 'all',
      audienceLabel: null,
      classId: null,
      sectionId: null,
      location: null,
      description: null,
      reminder: 'none',
      rsvpCount: null,
      published: true,
      bannerAssetPath: null,
      registrationRequired: false,
      recurrence: null,
      cancelled: false,
      cancellationReason: null,
      ...entry,
    })

/** Adds the holidays of the active year. The last one, Founders' Day, is always on a Sunday. */
function addHolidays(world: World, place: Place) {
  const add = adder(world, place, 'calendar')
  const { startsOn: firstDay, endsOn: lastDay } = yearOf(world, place, 'active')
  const holidays = HOLIDAYS.map(([monthDay, title]) => {
    // An academic year can span two calendar years, so both are tried. If it runs from 2026-06-01
    // to 2027-04-30, "08-15" falls in 2026, but "01-26" would lie before the first day and moves
    // to 2027. Dates in this form compare correctly as strings.
    const [earlier, later] = [firstDay, lastDay].map((day) => `${day.slice(0, 4)}-${monthDay}`)
    return { title, startsOn: earlier! >= firstDay ? earlier! : later! }
  })
  // Ten entries are cut to nine. The last is dropped on ordinary days and moves up when an earlier
  // one falls on today.
  for (const holiday of holidays.filter(({ startsOn }) => startsOn !== today()).slice(0, 9))
    add({ ...holiday, kind: 'holiday' })
  // Subtracting the number of today's weekday leads to the same weekday on any day: with 3 it is
  // 18 days ahead.
  add({ title: 'Founders’ Day', kind: 'holiday', startsOn: addDays(today(), 21 - weekday(today())) })
}

/** The last school day within this many days from now. */
const schoolDayIn = (world: World, days: number) =>
  schoolDaysBefore(world, NEEMGROVE, addDays(today(), days + 1), 1)[0]!

function addSchoolDates(world: World) {
  // Moves back to an earlier day if the one asked for is not a school day. The search excludes its
  // end date, hence the extra day in schoolDayIn: for 12 it looks before day 13.
  const inDays = (days: number) => schoolDayIn(world, days)
  const add = adder(world, NEEMGROVE, 'calendar')
  add({ title: 'Parents’ evening', kind: 'function', startsOn: inDays(12), startTime: '17:00', endTime: '19:30' })
  add({ title: 'School ends at noon', kind: 'function', startsOn: inDays(26), endTime: '12:00' })
  // The end is two calendar days after the start, whether or not those are school days.
  add({ title: 'Sports days', kind: 'function', startsOn: inDays(40), endsOn: addDays(inDays(40), 2) })
  // Needs a completed year; this entry lies in the past, 20 days before that year ended.
  const lastYear = yearOf(world, NEEMGROVE, 'completed').endsOn
  add({ title: 'Farewell of Class 12', kind: 'function', startsOn: addDays(lastYear, -20), startTime: '16:00' })
}

function addEvents(world: World) {
  const inDays = (days: number) => schoolDayIn(world, days)
  const add = adder(world, NEEMGROVE, 'events')
  add({
    title: 'Parents meet the teachers',
    kind: 'meeting',
    startsOn: inDays(6),
    startTime: '09:30',
    endTime: '12:30',
    audienceScope: 'parents',
    audienceLabel: 'Parents',
    location: 'Classrooms',
    description: 'Ten minutes with each teacher. Please bring the diary of your child.',
    reminder: 'one_day',
    rsvpCount: 1234,
  })
  add({
    title: 'Talent search',
    kind: 'exam',
    startsOn: inDays(17),
    startTime: '10:00',
    audienceScope: 'students',
    location: 'Main hall',
    reminder: 'one_week_one_day',
    registrationRequired: true,
  })
  add({
    title: 'Annual function',
    kind: 'function',
    startsOn: inDays(33),
    endsOn: addDays(inDays(33), 1),
    startTime: '16:00',
    location: 'Open stage',
    description: 'Music, theatre and the prizes of the year.',
    reminder: 'one_week_one_day',
  })
  add({ title: 'Town fair', kind: 'holiday', startsOn: inDays(48), description: 'The school stays closed.' })
  const { id: sectionId, classId } = sectionNamed(world, NEEMGROVE, 'CLASS-10-A')
  // The class and section ids must accompany the scope 'classes', and the label repeats them as
  // text.
  add({
    title: 'First aid for beginners',
    kind: 'custom',
    customKindLabel: 'Workshop',
    startsOn: inDays(3),
    startTime: '13:15',
    audienceScope: 'classes',
    audienceLabel: 'Classes · Class 10 · Sec A',
    classId,
    sectionId,
    location: 'Room 12',
    reminder: 'one_hour',
  })
  add({ title: 'Book fair', kind: 'function', startsOn: inDays(55), endsOn: addDays(inDays(55), 2), published: false })
  // Stays published, as adder sets by default, and carries the reason for the cancellation.
  add({
    title: 'Kite morning',
    kind: 'function',
    startsOn: inDays(2),
    startTime: '08:00',
    cancelled: true,
    cancellationReason: 'A storm is expected.',
  })
}

export function addCalendar(world: World) {
  for (const place of [NEEMGROVE, PEEPAL_BANK]) addHolidays(world, place)
  addSchoolDates(world)
  addEvents(world)
}
