import { beforeAll, expect, test } from 'vitest'
import { invalidateAdminCache } from '../core/query/memoryCache.ts'
import { loadMarksSheet, marksEntryPages } from './marks.ts'
import { openSchool, type School } from './testing.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

test('all pages of marks take their names from one load', async () => {
  const { readPage } = marksEntryPages(school.instituteId)
  const first = await readPage(null)
  const second = await readPage(first.nextCursor)
  const sheets = [...first.items, ...second.items]
  // Counting distinct ids shows that the second page goes on where the first ended; a sheet on
  // both pages would make the set smaller than 140.
  expect(new Set(sheets.map(({ id }) => id)).size).toBe(140)
  // A name that is not at hand would read "Exam · 4ac7fd89".
  const names = sheets.flatMap((sheet) => [sheet.examName, sheet.subject, sheet.teacherName, sheet.classGrade])
  expect(names.filter((name) => name.includes('·'))).toEqual([])
  expect(school.requests.filter((path) => path.startsWith('/exams'))).toHaveLength(1)
})

test('names that cannot be had are replaced by ids, each for itself', async () => {
  // Otherwise the names kept from the test before would be used and the planned failures would
  // never be met.
  invalidateAdminCache('admin:marks-lookups')
  // Exams and classes fail while subjects arrive, so the subject below must keep its real name.
  await school.failNext('/exams', 500, 'Down')
  await school.failNext('/classes', 500, 'Down')
  const { items } = await marksEntryPages(school.instituteId).readPage(null)
  const { examId, classId, sectionId, subjectId } = items[0]!
  expect(items[0]).toMatchObject({
    examName: `Exam · ${examId.slice(0, 8)}`,
    classGrade: `Class · ${classId.slice(0, 8)}`,
    section: `Sec · ${sectionId.slice(0, 8)}`,
    subject: school.world.subjects.get(subjectId)!.name,
  })
})

test.each([
  ['pending', 1],
  ['submitted', 0],
] as const)('who joined after a %s sheet was made gets %i line', async (status, lines) => {
  const { marksEntries } = school.world
  const entry = marksEntries.where({ instituteId: school.instituteId, status })[0]!
  const [newcomer, ...scores] = entry.scores
  // Leaves the first student out of the scores, who then looks like somebody who enrolled later. A
  // pending sheet gains a line for them, while a submitted one stays as it was handed in.
  marksEntries.add({ ...entry, scores })
  const { sheet } = await loadMarksSheet(entry.id)
  const found = sheet!.students.filter(({ studentId }) => studentId === newcomer!.studentId)
  expect(found).toHaveLength(lines)
})
