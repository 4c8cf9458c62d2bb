/*
 * Checks which teacher a section is shown with, first from timetable lessons alone, then with
 * class teachers and the teachers' own section labels applied on top.
 */
import { expect, test } from 'vitest'
import { applyClassTeacherLabels, summarizeSectionStaffing } from './sectionStaffing.ts'

const asha = { id: 'asha', displayName: 'Asha Rao', assignedSectionLabels: ['10-B'] }
/**
 * The blanks and the small letter are deliberate: the label must still match section A of class
 * 10.
 */
const ravi = { id: 'ravi', displayName: 'Ravi Das', assignedSectionLabels: [' 10-a '] }
const names = new Map([asha, ravi].map(({ id, displayName }) => [id, displayName]))
const level = { id: 'ten', code: '10', name: 'Class 10' }

const lesson = (subjectId: string, teacherId: string, status: 'active' | 'inactive' = 'active') => ({
  sectionId: 'a',
  subjectId,
  teacherId,
  status,
})

// A later lesson in the same subject replaces the earlier one, so a takeover counts as one
// teacher, not two. An unknown teacher is shown by the first eight characters of the id.
test.each([
  ['nobody teaches', [], undefined],
  ['one teaches everything', [lesson('maths', 'asha'), lesson('art', 'asha')], 'Asha Rao'],
  ['two teach', [lesson('maths', 'asha'), lesson('art', 'ravi')], '2 teachers'],
  ['one took over', [lesson('maths', 'asha'), lesson('maths', 'ravi')], 'Ravi Das'],
  ['one has stopped', [lesson('maths', 'asha'), lesson('art', 'ravi', 'inactive')], 'Asha Rao'],
  ['the teacher is unknown', [lesson('maths', '4ac7fd89-51a0')], 'Teacher 4ac7fd89'],
])('the timetable of a section where %s', (_, lessons, label) => {
  expect(summarizeSectionStaffing(lessons, names).teachersBySection['a']).toBe(label)
})

// The rows run from the strongest source to the weakest. In the last one the class list is empty,
// so Ravi's "10-a" cannot be matched and the timetable label stays.
test.each([
  ['its class teacher', 'asha', [level], 'Asha Rao'],
  ['a teacher who names it', null, [level], 'Ravi Das'],
  ['the timetable, when its class is unknown', null, [], 'Somebody'],
])('a section is shown with %s', (_, classTeacherId, classes, label) => {
  const staffing = { ...summarizeSectionStaffing([], names), teachersBySection: { a: 'Somebody' } }
  const section = { id: 'a', classId: 'ten', code: 'A', classTeacherId }
  expect(applyClassTeacherLabels(staffing, [section], classes, [asha, ravi]).teachersBySection['a']).toBe(label)
})
