import { expect, test } from 'vitest'
import { departmentFromJobTitle, teacherRoleFromJobTitle } from './hiringForm.ts'

test.each([
  ['Mathematics Coach', 'Mathematics', 'activity-coordinator'],
  ['Biochemistry Teacher', 'Chemistry', 'subject-teacher'],
  ['Literature Teacher', 'English', 'subject-teacher'],
  ['PE Teacher', 'Sports', 'subject-teacher'],
  ['Lab Assistant', 'Science', 'subject-teacher'],
  ['Office Administrator', 'Administration', 'activity-coordinator'],
  ['Music Teacher', 'General', 'subject-teacher'],
])('a candidate hired as %s gets the department %s', (title, department, role) => {
  expect(departmentFromJobTitle(title)).toBe(department)
  expect(teacherRoleFromJobTitle(title)).toBe(role)
})
