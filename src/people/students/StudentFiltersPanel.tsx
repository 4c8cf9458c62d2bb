import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { TextInput } from '../../shell/kit/TextInput.tsx'
import type { StudentPageFilters } from './studentFilters.ts'

interface StudentFiltersPanelProps {
  filters: StudentPageFilters
  onFilter: (changes: Partial<StudentPageFilters>) => void
}

export function StudentFiltersPanel({ filters, onFilter }: StudentFiltersPanelProps) {
  const hasClass = filters.class !== 'all' || filters.section !== 'all'
  return (
    <section aria-label="More filters" className="tv-students__filters">
      <Field label="Min attendance %" hint="The list has no attendance figures">
        <TextInput type="number" fieldSize="compact" placeholder="0" disabled />
      </Field>
      {hasClass && (
        <Button type="button" onClick={() => onFilter({ class: 'all', section: 'all' })}>
          Clear class filter
        </Button>
      )}
    </section>
  )
}
