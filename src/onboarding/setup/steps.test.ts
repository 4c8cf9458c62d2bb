/*
 * Checks the step rules on plain counts, without rendering or requests. The table covers the state
 * and the note of single steps, including records that exist although an earlier step is
 * unfinished. The last test covers which checklists leave the pages open.
 */
import { expect, test } from 'vitest'
import { buildSetupChecklistSteps, isSetupOpen, type SetupChecklistCounts } from './steps.ts'

/**
 * Each case overrides only the counts it is about, so every other step stays unfinished.
 */
const nothing: SetupChecklistCounts = {
  activeYears: 0,
  classes: 0,
  sections: 0,
  subjects: 0,
  teachers: 0,
  teachersWithLogin: 0,
  students: 0,
  studentsWithLogin: 0,
  parents: 0,
  parentsWithLinks: 0,
  attendanceConfigs: 0,
  publishedFeePlans: 0,
  calendarEvents: 0,
  vehicles: 0,
  drivers: 0,
  routes: 0,
  approvedRoutes: 0,
  enrollments: 0,
  approvedEnrollments: 0,
}

test.each<[string, Partial<SetupChecklistCounts>, id: string, state: string, note: string]>([
  ['nothing', {}, 'academic_year', 'todo', 'No academic year yet'],
  ['nothing', {}, 'students', 'blocked', 'Finish first: Academic year, Classes, Sections'],
  ['nothing', {}, 'transport_enrollments', 'blocked', 'Finish first: Transport routes, Students'],
  ['two years', { activeYears: 2 }, 'academic_year', 'done', '2 academic years configured'],
  ['classes, but no current year', { classes: 3 }, 'classes', 'done', '3 classes'],
  ['classes, but no current year', { classes: 3 }, 'sections', 'todo', 'No sections yet'],
  ['parents without students', { parents: 2 }, 'parents', 'blocked', 'Finish first: Students'],
  ['parents beside students', { parents: 2, students: 1 }, 'parents', 'done', '2 parents on file'],
  ['linked parents', { parents: 2, parentsWithLinks: 1 }, 'parents', 'done', '2 parents · 1 with linked children'],
  ['a bus without a driver', { vehicles: 1 }, 'transport_fleet', 'todo', '1 vehicle · 0 drivers'],
])('with %s: %o', (_, counts, id, state, note) => {
  const step = buildSetupChecklistSteps({ ...nothing, ...counts }).find((each) => each.id === id)
  expect([step?.state, step?.blockedReason ?? step?.detail]).toEqual([state, note])
})

test('a school stays open between two years, a new one opens with its last core step', () => {
  const people = { teachers: 1, students: 1, parents: 1 }
  // Only the current year is missing here, which keeps the pages open. The second case has a year
  // but no parents, and that closes them.
  const between = { ...nothing, classes: 1, sections: 1, subjects: 1, ...people }
  const isOpen = (counts: SetupChecklistCounts) => isSetupOpen(buildSetupChecklistSteps(counts))
  expect([between, { ...between, activeYears: 1, parents: 0 }, nothing].map(isOpen)).toEqual([true, false, false])
})
