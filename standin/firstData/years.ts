import type { AcademicYearStatus } from '../../src/data/academics/academicYears.ts'
import { addDays, addMonths, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { Place } from './place.ts'

const STATUS_BY_OFFSET: [number, AcademicYearStatus][] = [
  [-2, 'archived'],
  [-1, 'completed'],
  [0, 'active'],
  [1, 'upcoming'],
]

/**
 * Starts seven months ago, so that there is always history. In August it starts a month earlier, because a year that
 * starts in January would not span two calendar years, as its name requires.
 */
function startOfActiveYear(): string {
  const month = Number(today().slice(5, 7))
  return addMonths(`${today().slice(0, 7)}-01`, month === 8 ? -8 : -7)
}

export function addYearsOf(world: World, { instituteId, id }: Place) {
  for (const [offset, status] of STATUS_BY_OFFSET) {
    const startsOn = addMonths(startOfActiveYear(), offset * 12)
    const endsOn = addDays(addMonths(startsOn, 12), -1)
    const name = `${startsOn.slice(0, 4)}-${endsOn.slice(0, 4)}`
    const code = `AY-${name.slice(2, 4)}-${name.slice(7)}`
    world.academicYears.add({ id: id(`year/${status}`), instituteId, name, code, startsOn, endsOn, status })
  }
}
