import { expect, test } from 'vitest'
import type { StaffAttendanceOverviewRow } from '../../data/attendance/staffAttendanceSummaries.ts'
import { filterOverview } from './staffOverview.ts'

test('a teacher is found by name and by number, within the department', () => {
  const rows = [
    { name: 'Asha Rao', employeeId: 'EMP-104', dept: 'Physics' },
    { name: 'Vijay Sen', employeeId: '—', dept: 'English' },
  ] as StaffAttendanceOverviewRow[]
  const found = (search: string, department = 'all') => filterOverview(rows, search, department).map(({ name }) => name)
  expect([found('rao'), found('emp-104'), found('', 'English'), found('rao', 'English')]).toEqual([
    ['Asha Rao'],
    ['Asha Rao'],
    ['Vijay Sen'],
    [],
  ])
})
