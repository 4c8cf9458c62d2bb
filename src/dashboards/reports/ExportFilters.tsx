import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academicYears.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import type { ExportScope } from './reportRules.ts'

interface ExportFiltersProps {
  instituteId: Uuid | null
  scope: ExportScope
  onChange: (change: Partial<ExportScope>) => void
  onReset: () => void
}

export function ExportFilters({ instituteId, scope, onChange, onReset }: ExportFiltersProps) {
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  return (
    <Card>
      <CardHeader title="Export filters" hint="Date range + optional academic year for attendance & marks" />
      <CardBody className="tv-report-filters">
        <Field label="From">
          <DateField value={scope.fromDate} onChange={({ target }) => onChange({ fromDate: target.value })} />
        </Field>
        <Field label="To">
          <DateField value={scope.toDate} onChange={({ target }) => onChange({ toDate: target.value })} />
        </Field>
        <Field label="Academic year" className="tv-report-filters__year">
          <Select value={scope.academicYearId} onChange={({ target }) => onChange({ academicYearId: target.value })}>
            <option value="">All years (where supported)</option>
            {years.map(({ id, label }) => (
              <option key={id} value={id}>
                {label}
              </option>
            ))}
          </Select>
        </Field>
        <Button type="button" variant="ghost" onClick={onReset}>
          Reset filters
        </Button>
      </CardBody>
    </Card>
  )
}
