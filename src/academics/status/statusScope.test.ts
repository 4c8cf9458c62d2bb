import { afterEach, expect, test } from 'vitest'
import { NOTHING_KNOWN, setApiAccessState } from '../../core/access/permissions.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { filterByStatus, resolveScope, STATUS_FILTERS, scopeLabel } from './statusScope.ts'
import { statusChoices } from './statusWrites.ts'

afterEach(() => setApiAccessState(NOTHING_KNOWN))

const level = (id: string, name: string) => ({ id, name }) as ClassDto
const section = (id: string, classId: string, code: string) => ({ id, classId, code, name: code }) as SectionDto
const catalogue = {
  classes: [level('10', 'Class 10'), level('9', 'Class 9'), level('n', 'Nursery')],
  sections: [section('10B', '10', 'B'), section('10A', '10', 'A'), section('9A', '9', 'A')],
}
const rows = [
  { id: 'Asha', classId: '10', sectionId: '10A', status: 'active' },
  { id: 'Bina', classId: '10', sectionId: '10B', status: 'dropped_out' },
  { id: 'Chitra', classId: '9', sectionId: '9A', status: 'active' },
  { id: 'Dev', classId: 'n', sectionId: 'nA', status: 'active' },
] as EnrollmentListItem[]

test.each([
  ['all active ones at first', {}, 'All classes', ['Asha', 'Chitra', 'Dev']],
  ['the first two classes', { mode: 'multi' }, 'Class 10, Class 9', ['Asha', 'Chitra']],
  ['the ticked classes', { mode: 'multi', classIds: 'n' }, 'Nursery', ['Dev']],
  ['nobody without a ticked class', { mode: 'multi', classIds: 'none' }, 'No classes selected', []],
  ['the first section of the first class', { mode: 'single' }, 'Class 10-A', ['Asha']],
  ['the section of another class no more', { mode: 'single', classId: '9', sectionId: '10A' }, 'Class 9-A', ['Chitra']],
  ['whom the name of their status finds', { status: 'all', q: 'dropped OUT' }, 'All classes', ['Bina']],
])('lists %s', (_, chosen, label, found) => {
  const filters = { ...STATUS_FILTERS, ...chosen }
  const scope = resolveScope(filters, catalogue)
  expect(scopeLabel(scope, catalogue, ({ name }) => name)).toBe(label)
  expect(filterByStatus(rows, scope, filters).map(({ id }) => id)).toEqual(found)
})

test.each([
  ['full', 'graduated', true],
  ['read', 'graduated', false],
  ['read', 'completed', true],
] as const)('with %s access to students, a %s student can become active: %s', (students, status, isOffered) => {
  setApiAccessState({ ...NOTHING_KNOWN, instituteId: 'school', permissions: { '/students': students } })
  expect(statusChoices(status).some(({ value }) => value === 'active')).toBe(isOffered)
})
