import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import type { FormFields } from '../../shell/form/useFormValues.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import type { ExportScope } from './reportRules.ts'

interface ExportFiltersProps {
  instituteId: Uuid | null
  /** Id of the form element. */
  id: string
  scope: FormFields<ExportScope>
}

export function ExportFilters({ instituteId, id, scope }: ExportFiltersProps) {
  const { errors, field, startAgain } = scope
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const [resets, setResets] = useState(0)

  function reset() {
    startAgain()
    // The new key also clears invalid dates, which exist only in the input fields.
    setResets(resets + 1)
  }

  return (
    <Card>
      <CardHeader title="Export filters" hint="Date range + optional academic year for attendance & marks" />
      <form key={resets} id={id} noValidate className="tv-card-body tv-report-filters">
        <Field label="From" error={errors.fromDate}>
          <DateField {...field('fromDate')} />
        </Field>
        <Field label="To">
          <DateField {...field('toDate')} />
        </Field>
        <Field label="Academic year" className="tv-report-filters__year">
          <Select {...field('academicYearId')}>
            <option value="">All years (where supported)</option>
            {years.map(({ id: yearId, label }) => (
              <option key={yearId} value={yearId}>
                {label}
              </option>
            ))}
          </Select>
        </Field>
        <Button type="button" variant="ghost" onClick={reset}>
          Reset filters
        </Button>
      </form>
    </Card>
  )
}
