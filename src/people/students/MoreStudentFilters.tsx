import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { NumberField } from '../../shell/kit/NumberField.tsx'
import type { StudentPageFilters } from './studentFilters.ts'

interface MoreStudentFiltersProps {
  filters: StudentPageFilters
  onFilter: (changes: Partial<StudentPageFilters>) => void
}

/** The end of the filters menu. */
export function MoreStudentFilters({ filters, onFilter }: MoreStudentFiltersProps) {
  const hasClass = filters.class !== 'all' || filters.section !== 'all'
  return (
    <section aria-label="More filters" className="tv-students__filters">
      <Field label="Min attendance %">
        <NumberField value={null} max={100} fieldSize="compact" placeholder="0" disabled />
      </Field>
      <p className="tv-text-tiny tv-muted">The list has no attendance figures</p>
      {hasClass && (
        <Button type="button" size="sm" onClick={() => onFilter({ class: 'all', section: 'all' })}>
          Clear class filter
        </Button>
      )}
    </section>
  )
}
