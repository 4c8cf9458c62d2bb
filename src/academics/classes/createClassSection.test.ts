import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CreateMemory } from '../../core/api/create.ts'
import { loadClassesList } from '../../data/classes/classes.ts'
import { formMemory, loseConnectionAfterPost, openSchool, type School } from '../../data/testing.ts'
import { createClassSection, SECTION_TAKEN } from './createClassSection.ts'
import { isSectionTaken, schoolSectionNames } from './newSection.ts'

let school: School
beforeEach(async () => {
  school = await openSchool()
})
afterEach(() => vi.unstubAllGlobals())

const names = (className: string, section: string) => schoolSectionNames({ className, section, departmentId: '' })

const create = (className: string, section: string, classTeacherId: string | null = null, memory?: CreateMemory) =>
  createClassSection(
    { instituteId: school.instituteId, ...names(className, section), capacity: 50, room: null, classTeacherId },
    memory,
  )

const activeYear = () => school.world.academicYears.where({ instituteId: school.instituteId, status: 'active' })[0]!
const classesNamed = (name: string) => school.world.classes.where({ name, academicYearId: activeYear().id })

test('a section joins the class that the year has, and its teacher', async () => {
  const teacherId = school.idOf('teachers')
  const { section, isTeacherTold } = await create('grade 9', 'k', teacherId)
  const [level, ...more] = classesNamed('Class 9')
  expect(more).toEqual([])
  expect(section).toMatchObject({ classId: level!.id, code: 'K', sortOrder: 11, classTeacherId: teacherId })
  expect(isTeacherTold).toBe(true)
  expect(school.world.teachers.get(teacherId)!.assignedSectionLabels).toContain('CLASS-9-K')
})

test("a section is created even if its teacher's record could not be updated", async () => {
  const teacherId = school.idOf('teachers')
  await school.failNext(`/teachers/${teacherId}`, 500, 'Database down')
  expect(await create('Class 15', 'A', teacherId)).toMatchObject({ isTeacherTold: false })
  expect(classesNamed('Class 15')).toHaveLength(1)
})

test('a section whose answer was lost is found again, and gets the class teacher chosen since', async () => {
  const memory = formMemory()
  const add = (teacherId: string) => create('Class 9', 'K', teacherId, memory)
  const [first, second] = school.world.teachers.where({ instituteId: school.instituteId })
  expect(await loseConnectionAfterPost('/sections', () => add(first!.id))).toMatch('Not confirmed')
  expect((await add(second!.id)).section).toMatchObject({ classTeacherId: second!.id })
  expect(school.world.sections.where({ name: 'K' })).toHaveLength(1)
  expect(school.world.teachers.get(second!.id)!.assignedSectionLabels).toContain('CLASS-9-K')
  await expect(create('Class 9', 'K')).rejects.toThrow(SECTION_TAKEN)
})

test('nothing is written without an active year, or where the name is taken', async () => {
  // 7 C exists, but is inactive.
  await expect(create('Class 7', 'C')).rejects.toThrow(SECTION_TAKEN)
  school.world.academicYears.change(activeYear().id, { status: 'completed' })
  await expect(create('Class 16', 'A')).rejects.toThrow('Activate an academic year before adding classes')
  for (const { id } of school.world.academicYears.all()) school.world.academicYears.delete(id)
  await expect(create('Class 16', 'A')).rejects.toThrow('Create an academic year before adding classes')
  expect(school.world.classes.where({ name: 'Class 16' })).toEqual([])
})

test('only sections of the active year block a name', async () => {
  const { items } = await loadClassesList(school.instituteId)
  const ofYear = items.filter(({ academicYearId }) => academicYearId === activeYear().id)
  const isTaken = (rows: typeof items) => isSectionTaken(rows, names('9', 'a'), activeYear().id)
  expect(isTaken(items)).toBe(true)
  expect(isTaken(items.filter((row) => !ofYear.includes(row)))).toBe(false)
})
