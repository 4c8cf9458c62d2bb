import { expect, test } from 'vitest'
import type { SubjectDto } from '../../data/academics/subjects.ts'
import type { MarksEntryItem, MarksStatus } from '../../data/assessment/marks.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { averageMarksPercent, listPendingMarksTeachers } from './marksFigures.ts'
import { chosenIds, filterMarksEntries, MARKS_FILTERS, type MarksFilters } from './marksFilters.ts'

const sheet = (teacherName: string, status: MarksStatus, fields: Partial<MarksEntryItem> = {}) =>
  ({
    id: `${teacherName} ${status}`,
    teacherId: teacherName,
    teacherName,
    status,
    subject: 'Mathematics',
    classGrade: 'Class 10',
    section: 'ROSE',
    examName: 'Half-yearly',
    ...fields,
  }) as MarksEntryItem

test('teachers with returned sheets are reminded too, and sheets without a teacher are skipped', () => {
  const sheets = [
    sheet('Bina', 'returned'),
    sheet('Asha', 'rejected'),
    sheet('Chitra', 'pending'),
    sheet('Chitra', 'returned'),
    sheet('Dev', 'submitted'),
    sheet('Nobody', 'pending', { teacherId: null }),
  ]
  const late = listPendingMarksTeachers(sheets).map(({ teacherName, pendingCount }) => `${teacherName} ${pendingCount}`)
  expect(late).toEqual(['Chitra 2', 'Asha 1', 'Bina 1'])
})

test.each([
  [{ q: ' MATH ' }, ['Asha', 'Bina']],
  [{ q: '10-rose' }, ['Asha', 'Bina']],
  [{ q: '1-rose' }, []],
  [{ teacher: 'Bina' }, ['Bina']],
  [{ bucket: 'published' }, ['Chitra']],
])('the filter %j finds %j', (filters, names) => {
  const sheets = [sheet('Bina', 'submitted'), sheet('Asha', 'submitted'), sheet('Chitra', 'published')]
  const found = filterMarksEntries(sheets, { ...MARKS_FILTERS, ...filters } as MarksFilters)
  expect(found.map(({ teacherName }) => teacherName)).toEqual(names)
})

const CLASSES = {
  classes: ['Class 9', 'Class 10', 'Class 10'].map((name, year) => ({ id: `${name} ${year}`, name }) as ClassDto),
  sections: ['A', 'B'].flatMap((code) =>
    ['Class 9 0', 'Class 10 1', 'Class 10 2'].map(
      (classId, year) => ({ id: `${classId} ${code}`, classId, code, createdAt: `202${year}` }) as SectionDto,
    ),
  ),
}
const SUBJECTS = [{ id: 'maths', name: 'Mathematics' }] as SubjectDto[]

test.each([
  ['nothing', {}, {}],
  ['a subject', { subject: 'Mathematics' }, { subjectIds: ['maths'] }],
  ['a section of each year', { class: 'Class 10', section: 'A' }, { sectionIds: ['Class 10 2 A', 'Class 10 1 A'] }],
  ['a section of each class', { section: 'B' }, { sectionIds: ['Class 10 2 B', 'Class 10 1 B', 'Class 9 0 B'] }],
  ['names that no longer exist', { subject: 'Latin', class: 'Class 1' }, {}],
])('filtered by %s, published sheets are searched by id', (_, filters, ids) => {
  expect(chosenIds({ ...MARKS_FILTERS, ...filters }, SUBJECTS, CLASSES)).toEqual(ids)
})

test.each([
  [[45, 30, null], 75],
  [[null, null], null],
])('of the marks %j out of 50 the average is %s per cent', (marks, average) => {
  const students = marks.map((own) => ({ marks: own })) as MarksEntryItem['students']
  expect(averageMarksPercent({ students, maxMarks: 50 })).toBe(average)
})
