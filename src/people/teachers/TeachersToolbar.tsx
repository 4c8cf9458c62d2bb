import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import type { TeacherPageFilters } from './teacherFilters.ts'
import { TEACHER_ROLE_OPTIONS, TEACHER_STATUS_OPTIONS } from './teacherWording.ts'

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
        {optionsOf(TEACHER_STATUS_OPTIONS)}
      </Select>
      <Select
        aria-label="Filter by teacher role"
        className="tv-w-md"
        value={filters.role}
        onChange={({ target }) => onFilter({ role: target.value })}
      >
        <option value="all">All roles</option>
        {optionsOf(TEACHER_ROLE_OPTIONS)}
      </Select>
    </PageToolbar>
  )
}
