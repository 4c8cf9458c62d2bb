import type { DateKey } from '../../core/format/dates.ts'
import type { ClassOption } from '../../data/classOptions.ts'
import { AddressSearchInput } from '../../shell/AddressSearchInput.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { DateField } from '../../shell/kit/DateField.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'

export interface AttendanceFilters {
  classId: string
  sectionId: string
  /** Empty: today. */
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
  const sections = classes.find(({ value }) => value === filters.classId)?.sections ?? []
  return (
    <Card className="tv-register-filters">
      <Field label="Class">
        <Select
          aria-label="Class selection"
          disabled={disabled}
          value={filters.classId}
          onChange={({ target }) => onChange({ classId: String(target.value), sectionId: '' })}
        >
          <option value="">Select class</option>
          {optionsOf(classes)}
        </Select>
      </Field>
      <Field label="Section">
        <Select
          aria-label="Section selection"
          disabled={disabled || sections.length === 0}
          value={filters.sectionId}
          onChange={({ target }) => onChange({ sectionId: String(target.value) })}
        >
          <option value="">{sections.length > 0 ? 'Select section' : 'Select class first'}</option>
          {optionsOf(sections)}
        </Select>
      </Field>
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
          aria-label="Search students"
          placeholder="Search by name or roll…"
          disabled={disabled}
          value={filters.q}
          onSearch={(q) => onChange({ q })}
        />
      </Field>
    </Card>
  )
}
