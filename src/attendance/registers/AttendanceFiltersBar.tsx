import type { DateKey } from '../../core/format/dates.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { ClassSectionFields } from '../../people/ClassSectionFields.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'

export interface AttendanceFilters {
  classId: string
  sectionId: string
  /** The day whose registers are shown. If empty, today. */
  date: DateKey
  q: string
}

interface AttendanceFiltersBarProps {
  filters: AttendanceFilters
  date: DateKey
  classes: readonly ClassOption[]
  disabled: boolean
  onChange: (changes: Partial<AttendanceFilters>) => void
}

export function AttendanceFiltersBar({ filters, date, classes, disabled, onChange }: AttendanceFiltersBarProps) {
  return (
    <Card className="tv-register-filters">
      <ClassSectionFields
        classes={classes}
        classId={filters.classId}
        sectionId={filters.sectionId}
        disabled={disabled}
        onChange={onChange}
      />
      <Field label="Attendance date">
        <DateField
          aria-label="Attendance date"
          disabled={disabled}
          value={date}
          onChange={({ target }) => onChange({ date: String(target.value) })}
        />
      </Field>
      <Field label="Search">
        <AddressSearchInput
          aria-label={filters.sectionId ? 'Search students' : 'Search sections'}
          placeholder={filters.sectionId ? 'Search by name or roll…' : 'Search class or section…'}
          disabled={disabled}
          value={filters.q}
          onSearch={(q) => onChange({ q })}
        />
      </Field>
    </Card>
  )
}
