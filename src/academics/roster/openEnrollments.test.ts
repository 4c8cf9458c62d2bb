import { beforeEach, expect, test } from 'vitest'
import { openSchool, type School } from '../../data/testing.ts'
import { graduateEnrollments } from '../graduation/graduationWrites.ts'
import type { PromotionItem } from '../promotion/promotionPlan.ts'
import { promoteEnrollments } from '../promotion/promotionWrites.ts'

let school: School
beforeEach(async () => {
  school = await openSchool()
})

/** Two students with the same roll number, from sections A and B of Class 10, and section A of the next Class 11. */
function openYears() {
  const { instituteId, world } = school
  const yearId = (status: string) =>
    world.academicYears.where({ instituteId }).find((year) => year.status === status)!.id
  const [sourceAcademicYearId, targetAcademicYearId] = [yearId('active'), yearId('upcoming')]
  const sectionOf = (academicYearId: string, classCode: string, code: string) => {
    const level = world.classes.where({ academicYearId }).find((each) => each.code === classCode)!
    return world.sections.where({ classId: level.id }).find((section) => section.code === code)!
  }
  const [first, second] = ['A', 'B'].map(
    (code) =>
      world.enrollments
        .where({ sectionId: sectionOf(sourceAcademicYearId, 'CLASS-10', code).id, status: 'active' })
        .find(({ rollNo }) => rollNo === '1')!,
  )
  const next = sectionOf(targetAcademicYearId, 'CLASS-11', 'A')
  const place = { targetClassId: next.classId, targetSectionId: next.id }
  return {
    academicYearId: sourceAcademicYearId,
    first: first!.id,
    second: second!.id,
    place,
    promote: (...items: PromotionItem[]) =>
      promoteEnrollments({ instituteId, sourceAcademicYearId, targetAcademicYearId, items }),
    statusOf: (id: string) => world.enrollments.get(id)?.status,
    rollNumbers: () => world.enrollments.where({ sectionId: next.id }).map(({ rollNo }) => rollNo),
  }
}

test('two clerks who promote into one section give no roll number twice, nor when a request is repeated', async () => {
  const { first, second, place, promote, rollNumbers } = openYears()
  await promote({ enrollmentId: first, action: 'promote', ...place })
  for (const _ of ['sent', 'sent again after a lost response'])
    expect(await promote({ enrollmentId: second, action: 'promote', ...place })).toMatchObject([{ id: second }])
  expect(rollNumbers()).toEqual(['1', '2'])
})

test('a student who already has a place in the next year does not keep the class from being promoted', async () => {
  const { first, second, place, promote, statusOf } = openYears()
  const { enrollments } = school.world
  const { targetClassId: classId, targetSectionId: sectionId } = place
  const { academicYearId } = school.world.sections.get(sectionId)!
  enrollments.save({ ...enrollments.get(first)!, id: crypto.randomUUID(), academicYearId, classId, sectionId })

  const move = (enrollmentId: string) => ({ enrollmentId, action: 'promote' as const, ...place })
  expect(await promote(move(first), move(second))).toMatchObject([{ id: second }])
  expect([first, second].map(statusOf)).toEqual(['active', 'completed'])
  await expect(promote(move(first))).rejects.toThrow(/already enrolled in the target year/)
})

test('a decision from an old list does not touch students whom a colleague has promoted', async () => {
  const { academicYearId, first, second, place, promote, statusOf } = openYears()
  const { instituteId } = school
  await promote({ enrollmentId: first, action: 'repeat', ...place })

  const graduation = { instituteId, academicYearId, enrollmentIds: [first] }
  await expect(graduateEnrollments(graduation)).rejects.toThrow(/^Nothing was changed/)
  const dropouts = [first, second].map((enrollmentId) => ({ enrollmentId, action: 'dropout' as const }))
  expect(await promote(...dropouts)).toMatchObject([{ id: second }])
  expect([first, second].map(statusOf)).toEqual(['completed', 'dropped_out'])
})
