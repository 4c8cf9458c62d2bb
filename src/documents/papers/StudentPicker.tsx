import { useDeferredValue, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { SearchInput } from '../../shell/kit/fields/SearchInput.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { StudentTicks } from '../StudentTicks.tsx'
import {
  classLabelOptions,
  filterPickerStudents,
  type PickerFilters,
  type PickerStudent,
  sectionLabelOptions,
  selectClassLabel,
} from './pickerStudents.ts'

interface StudentPickerProps {
  students: readonly PickerStudent[]
  selectedIds: ReadonlySet<Uuid>
  onChange: (selectedIds: ReadonlySet<Uuid>) => void
  disabled: boolean
}

/** Selects students by class or individually. Filters do not change the selection. */
export function StudentPicker({ students, selectedIds, onChange, disabled }: StudentPickerProps) {
  const [filters, setFilters] = useState<PickerFilters>({ classLabel: '', sectionLabel: '', query: '' })
  const { classLabel, sectionLabel } = filters
  // Deferred, so that typing stays fast while the list is filtered.
  const shown = useDeferredValue(filters)
  const visible = useMemo(() => filterPickerStudents(students, shown), [students, shown])
  const classes = useMemo(() => classLabelOptions(students), [students])
  const sections = useMemo(() => sectionLabelOptions(students, classLabel), [students, classLabel])
  const inView = visible.filter(({ id }) => selectedIds.has(id)).length

  const clear = () => {
    const left = new Set(visible.map(({ id }) => id))
    onChange(new Set([...selectedIds].filter((id) => !left.has(id))))
  }
  const add = (more: readonly PickerStudent[]) => onChange(new Set([...selectedIds, ...more.map(({ id }) => id)]))

  return (
    <div className="tv-stack">
      <div className="tv-paper-filters">
        <Field label="Class">
          <Select
            value={classLabel}
            disabled={disabled}
            onChange={({ target }) => setFilters({ ...filters, classLabel: target.value, sectionLabel: '' })}
          >
            <option value="">All classes</option>
            {classes.map((label) => (
              <option key={label}>{label}</option>
            ))}
          </Select>
        </Field>
        <Field label="Section">
          <Select
            value={sectionLabel}
            disabled={disabled || !classLabel}
            onChange={({ target }) => setFilters({ ...filters, sectionLabel: target.value })}
          >
            <option value="">All sections</option>
            {sections.map((label) => (
              <option key={label}>{label}</option>
            ))}
          </Select>
        </Field>
        <Field label="Search">
          <SearchInput
            placeholder="Name or admission no."
            value={filters.query}
            disabled={disabled}
            onChange={({ target }) => setFilters({ ...filters, query: target.value })}
          />
        </Field>
      </div>
      <SearchResult text={shown.query} items={visible} />
      <div className="tv-row">
        <Badge>
          {formatNumber(selectedIds.size)} selected
          {visible.length > 0 && ` · ${formatNumber(inView)}/${formatNumber(visible.length)} in view`}
        </Badge>
        <Button
          type="button"
          variant="outline"
          disabled={disabled || visible.length === 0}
          onClick={() => add(visible)}
        >
          Select all in view
        </Button>
        <Button
          type="button"
          variant="outline"
          disabled={disabled || !classLabel}
          // Adds the whole class, including students hidden by the search.
          onClick={() => add(filterPickerStudents(students, { classLabel, sectionLabel }))}
        >
          {selectClassLabel(filters)}
        </Button>
        <Button type="button" variant="ghost" disabled={disabled || inView === 0} onClick={clear}>
          Clear selection in view
        </Button>
      </div>
      {visible.length === 0 ? (
        <p className="tv-muted">No students match the current filters.</p>
      ) : (
        <StudentTicks students={visible} selectedIds={selectedIds} onChange={onChange} disabled={disabled} />
      )}
    </div>
  )
}
