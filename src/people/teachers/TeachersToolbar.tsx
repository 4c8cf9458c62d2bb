import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { PageToolbar } from '../../shell/kit/PageToolbar.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import type { TeacherPageFilters } from './teacherFilters.ts'
import { TEACHER_ROLE_OPTIONS, TEACHER_STATUS_LABELS } from './teacherWording.ts'

interface TeachersToolbarProps {
  filters: TeacherPageFilters
  onFilter: (changes: Partial<TeacherPageFilters>) => void
}

export function TeachersToolbar({ filters, onFilter }: TeachersToolbarProps) {
  return (
    <PageToolbar>
      <AddressSearchInput
        placeholder="Search name, role, or subject…"
        value={filters.q}
        onSearch={(q) => onFilter({ q })}
      />
      <Select
        aria-label="Filter by status"
        className="tv-w-sm"
        value={filters.status}
        onChange={({ target }) => onFilter({ status: target.value })}
      >
        <option value="all">All</option>
        {Object.entries(TEACHER_STATUS_LABELS).map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </Select>
      <Select
        aria-label="Filter by teacher role"
        className="tv-w-md"
        value={filters.role}
        onChange={({ target }) => onFilter({ role: target.value })}
      >
        <option value="all">All roles</option>
        {TEACHER_ROLE_OPTIONS.map(({ value, label }) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </Select>
    </PageToolbar>
  )
}
