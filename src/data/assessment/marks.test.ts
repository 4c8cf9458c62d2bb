import { beforeAll, expect, test } from 'vitest'
import { NOTHING_KNOWN, setApiAccessState } from '../../core/access/permissions.ts'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { invalidateAdminCache } from '../../core/query/memoryCache.ts'
import { openSchool, type School } from '../testing.ts'
import { isMarksEntryEditable, loadMarksSheet, type MarksScoreDto, marksEntryPages } from './marks.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

test('every sheet that waits for its teacher is listed exactly once, whatever its status', async () => {
  const { marksEntries } = school.world
  const { instituteId } = school
  const [sheet] = marksEntries.where({ instituteId, status: 'returned' })
  // More than one page of returned sheets.
  for (let copy = 0; copy < 120; copy++) marksEntries.add({ ...sheet!, id: crypto.randomUUID() })

  const { readPage } = marksEntryPages(instituteId, 'waiting')
  const first = await readPage(null)
  const second = await readPage(first.nextCursor)
  expect(second.hasMore).toBe(false)
  const ids = [...first.items, ...second.items].map(({ id }) => id)
  const waiting = marksEntries.where({ instituteId }).filter(({ status }) => isMarksEntryEditable(status))
  expect(ids.toSorted()).toEqual(waiting.map(({ id }) => id).toSorted())
})

test('published sheets are searched by several subjects and sections at once, to the last page', async () => {
  const { marksEntries } = school.world
  const { instituteId } = school
  const published = marksEntries.where({ instituteId, status: 'published' })
  const [one, other] = [published[0]!, published.find(({ sectionId }) => sectionId !== published[0]!.sectionId)!]
  for (let copy = 0; copy < 120; copy++) marksEntries.add({ ...other, id: crypto.randomUUID() })
  const emptySections = Array.from({ length: 20 }, () => crypto.randomUUID())
  const search = {
    subjectIds: [...new Set([one.subjectId, other.subjectId])],
    sectionIds: [one.sectionId, ...emptySections, other.sectionId],
  }
  const { readPage } = marksEntryPages(instituteId, 'published', search)
  const found: string[] = []
  let cursor: string | null = null
  do {
    const page = await readPage(cursor)
    found.push(...page.items.map(({ id }) => id))
    cursor = page.nextCursor
  } while (cursor !== null)
  const isSought = (sheet: { subjectId: string; sectionId: string }) =>
    search.subjectIds.includes(sheet.subjectId) && search.sectionIds.includes(sheet.sectionId)
  const expected = marksEntries.where({ instituteId, status: 'published' }).filter(isSought)
  expect(found.toSorted()).toEqual(expected.map(({ id }) => id).toSorted())
})

test('a look-up that failed replaces names by ids, and only until the next read', async () => {
  invalidateAdminCache('')
  // The query client retries once, so each request has to fail twice.
  createAdminQueryClient()
  for (const path of ['/exams', '/exams', '/classes', '/classes']) await school.failNext(path, 500, 'Down')
  const read = async () => {
    const { items } = await marksEntryPages(school.instituteId, 'ready').readPage(null)
    return items[0]!
  }
  const { examId, classId, sectionId, subjectId, ...nameless } = await read()
  const subject = school.world.subjects.get(subjectId)!.name
  expect(nameless).toMatchObject({
    examName: `Exam · ${examId.slice(0, 8)}`,
    classGrade: `Class · ${classId.slice(0, 8)}`,
    section: `Sec · ${sectionId.slice(0, 8)}`,
    subject,
  })
  const names = { examName: school.world.exams.get(examId)!.name, classGrade: school.world.classes.get(classId)!.name }
  expect(await read()).toMatchObject({ ...names, subject })
})

test('sheets of exams that the role may not see are told apart by marks and date', async () => {
  const { instituteId, world } = school
  setApiAccessState({ ...NOTHING_KNOWN, instituteId, permissions: { '/marks': 'full' } })
  const [sheet] = world.marksEntries.where({ instituteId, status: 'submitted' })
  world.marksEntries.change(sheet!.id, { maxMarks: 40, submittedAt: '2026-06-05T09:30:00.000Z' })
  const loaded = await loadMarksSheet(sheet!.id)
  setApiAccessState(NOTHING_KNOWN)
  expect(loaded.sheet!.examName).toBe('Sent 5 Jun 2026, out of 40')
})

test('a student who moves to another section keeps the name in published marks', async () => {
  const { world, instituteId } = school
  const entry = world.marksEntries.where({ instituteId, status: 'published' })[0]!
  const [{ enrollmentId, studentId }] = entry.scores as [MarksScoreDto]
  const { classId } = world.enrollments.get(enrollmentId)!
  const other = world.sections.where({ classId }).find(({ id }) => id !== entry.sectionId)!
  world.enrollments.change(enrollmentId, { sectionId: other.id })
  const { sheet } = await loadMarksSheet(entry.id)
  const name = world.students.get(studentId)!.displayName
  expect(sheet!.students.find((row) => row.studentId === studentId)).toMatchObject({ name, rollNo: '—' })
})

test.each([
  ['an empty line is hidden', {}, true],
  ['marks stay', { internalMarks: 0 }, false],
  ['nothing is hidden while the roster cannot be read', {}, false, 'Down'],
])('after a student has left the section of an open sheet, %s', async (_, marks, isLeftOver, failure?: string) => {
  const { world, instituteId } = school
  const entry = world.marksEntries.where({ instituteId, status: 'pending' }).at(-1)!
  const [first, ...others] = entry.scores
  const score = { ...first!, marks: null, internalMarks: null, externalMarks: null, ...marks }
  world.marksEntries.add({ ...entry, scores: [score, ...others] })
  const { classId } = world.enrollments.get(score.enrollmentId)!
  const section = world.sections.where({ classId }).find(({ id }) => id !== entry.sectionId)!
  world.enrollments.change(score.enrollmentId, { sectionId: section.id })
  if (failure) await school.failNext('/enrollments', 500, failure)
  const { sheet } = await loadMarksSheet(entry.id)
  expect(sheet!.students.filter((row) => row.isLeftOver)).toHaveLength(isLeftOver ? 1 : 0)
})

test.each([
  ['pending', 1],
  ['submitted', 0],
] as const)('who joined after a %s sheet was made gets %i line', async (status, lines) => {
  const { marksEntries } = school.world
  const entry = marksEntries.where({ instituteId: school.instituteId, status })[0]!
  const [newcomer, ...scores] = entry.scores
  marksEntries.add({ ...entry, scores })
  const { sheet } = await loadMarksSheet(entry.id)
  const found = sheet!.students.filter(({ studentId }) => studentId === newcomer!.studentId)
  expect(found).toHaveLength(lines)
})
