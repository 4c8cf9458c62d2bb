import { searchFor } from '../../core/format/searchText.ts'
import type { StaffAttendanceOverviewRow } from '../../data/attendance/staffAttendanceSummaries.ts'

const DEPARTMENTS = ['Biology', 'Chemistry', 'English', 'History', 'Mathematics', 'Physics']

export const DEPARTMENT_OPTIONS = DEPARTMENTS.map((name) => ({ value: name, label: name }))

export function filterOverview(rows: readonly StaffAttendanceOverviewRow[], search: string, department: string) {
  const isFound = searchFor(search)
  return rows.filter(
    ({ name, employeeId, dept }) => (department === 'all' || dept === department) && isFound([name, employeeId]),
  )
}

/** Pass all teachers: the totals ignore the list's filters. */
export function overviewTotals(rows: readonly StaffAttendanceOverviewRow[]) {
  const sum = (valueOf: (row: StaffAttendanceOverviewRow) => number) =>
    rows.reduce((total, row) => total + valueOf(row), 0)
  return {
    avgPct: rows.length === 0 ? 0 : Math.round(sum(({ attendancePct }) => attendancePct) / rows.length),
    lates: sum(({ late, half }) => late + half),
    absents: sum(({ absent }) => absent),
    leaves: sum(({ leave }) => leave),
  }
}
