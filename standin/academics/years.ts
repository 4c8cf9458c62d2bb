/*
 * Registers the academic-year routes and keeps the rules on a year's status, above all that
 * activating one year completes the institute's other active ones. A create or update passes
 * through `settleYear`, which can refuse it or alter its status, and `followEnrollments` runs for
 * the institute after the save. `checkOpenYear` is exported as a guard for code that edits records
 * belonging to a year.
 */
import type { AcademicYearDto } from '../../src/data/academics/academicYears.ts'
import type { Api } from '../kit/api.ts'
import { day, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { conflict, forbidden, invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'
import { followEnrollments } from './enrollments.ts'

const STATUS_ORDER = { active: 0, upcoming: 1, completed: 2, archived: 3 }

/** Throws if the academic year is completed or archived, because its records can no longer be changed. */
export function checkOpenYear(world: World, academicYearId: string) {
  // An unknown id yields no year and passes, so this check does not prove that the year exists.
  const year = world.academicYears.get(academicYearId)
  if (year?.status === 'completed' || year?.status === 'archived')
    throw forbidden(`The academic year ${year.name} is closed.`)
}

/**
 * Checks a year before it is saved. If it becomes the active year, the previously active one is completed. An
 * institute's first year is always active.
 */
function settleYear(next: AcademicYearDto, previous: AcademicYearDto | null, world: World): AcademicYearDto {
  // Days are text in year-month-day order, so comparing the text compares the dates. A year may
  // start and end on the same day.
  if (next.endsOn < next.startsOn) throw invalid("The year can't end before its start.")
  if (previous?.status === 'archived' && next.status !== 'archived')
    throw conflict('An archived academic year cannot be opened again.')
  const others = world.academicYears.where({ instituteId: next.instituteId }).filter(({ id }) => id !== next.id)
  // A new year with no others beside it becomes active even if the default `upcoming` came in.
  const status = !previous && others.length === 0 ? 'active' : next.status
  // Both refusals come before this write, so a refused year leaves the active one as it was.
  if (status === 'active')
    for (const { id } of others.filter((year) => year.status === 'active'))
      world.academicYears.change(id, { status: 'completed' })
  return { ...next, status }
}

export function academicYears(api: Api) {
  resource(api, {
    path: '/academic-years',
    records: 'academicYears',
    body: {
      name: text({ max: 100 }),
      code: orElse(nullable(text({ max: 50 })), null),
      startsOn: day,
      endsOn: day,
      status: orElse(oneOf('upcoming', 'active', 'completed', 'archived'), 'upcoming'),
    },
    filters: ['status'],
    // With smaller keys first, status decides, then upcoming years run from the earliest start and
    // the others from the latest. An active year starting 2025-06-01 gets [0, -20250601], an
    // upcoming one starting 2026-06-01 gets [1, 20260601].
    order: ({ status, startsOn }) => {
      const start = Number(startsOn.replaceAll('-', ''))
      return [STATUS_ORDER[status], status === 'upcoming' ? start : -start]
    },
    unique: [
      { fields: ['name'], message: 'An academic year with this name already exists.' },
      { fields: ['code'], message: 'An academic year with this code already exists.' },
    ],
    settle: (next, previous, { world }) => settleYear(next, previous, world),
    // Takes the whole institute rather than the saved year, because settling one year may have
    // completed another.
    saved: ({ instituteId }, _, { world }) => followEnrollments(world, instituteId),
    remove: ({ id: academicYearId, status }, { world }) => {
      if (status !== 'upcoming') throw conflict('Only an upcoming academic year can be deleted.')
      if (world.enrollments.where({ academicYearId }).length > 0)
        throw conflict('This academic year already has enrollments.')
      // Runs only after both checks, so a refused deletion leaves the year's timetable, sections
      // and classes in place.
      for (const records of [world.timetableSlots, world.timetableAssignments, world.sections, world.classes])
        for (const { id } of records.where({ academicYearId })) records.delete(id)
    },
  })
}
