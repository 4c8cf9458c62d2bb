import { addDays, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { Place } from './place.ts'

/** Monday to Saturday, except for holidays. */
function isSchoolDay(world: World, { instituteId }: Place, day: string) {
  const holidays = world.events.where({ instituteId, kind: 'holiday' })
  return weekday(day) < 7 && !holidays.some(({ startsOn, endsOn }) => startsOn <= day && day <= (endsOn ?? startsOn))
}

/** The last `count` school days before a day, latest first. */
export function schoolDaysBefore(world: World, place: Place, day: string, count: number): string[] {
  const days: string[] = []
  for (let before = addDays(day, -1); days.length < count; before = addDays(before, -1))
    if (isSchoolDay(world, place, before)) days.push(before)
  return days
}
