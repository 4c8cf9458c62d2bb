/*
 * Changes two enrollments of a sample school, then checks whom loadSectionSizes counts.
 */
import { expect, test } from 'vitest'
import { openSchool } from '../testing.ts'
import { loadSectionSizes } from './sectionSizes.ts'

test('only students enrolled in the active year are expected, each once', async () => {
  const { world, instituteId } = await openSchool()
  const yearOf = (status: 'active' | 'upcoming') => world.academicYears.where({ instituteId, status })[0]!.id
  const academicYearId = yearOf('active')
  // Two students are set aside: one will leave, and the other will also get a place in the
  // upcoming year.
  const [gone, promoted, ...others] = world.enrollments.where({ academicYearId, status: 'active' })
  world.enrollments.change(gone!.id, { status: 'transferred' })
  const nextSection = world.sections.where({ academicYearId: yearOf('upcoming') })[0]!
  const place = { academicYearId: nextSection.academicYearId, classId: nextSection.classId, sectionId: nextSection.id }
  world.enrollments.add({ ...promoted!, id: crypto.randomUUID(), ...place })

  const { items } = await loadSectionSizes(instituteId)
  // The transferred student no longer counts, and the promoted one counts once despite two active
  // enrollments, hence the others plus one.
  expect(items.reduce((total, { students }) => total + students, 0)).toBe(others.length + 1)
  expect(items.map(({ id }) => id)).not.toContain(nextSection.id)
})
