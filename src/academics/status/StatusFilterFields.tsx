import type { ClassDto, ClassRecords } from '../../data/classes/classes.ts'
import { sortedSections } from '../../data/classes/classOptions.ts'
import { ENROLLMENT_STATUS_OPTIONS } from '../../people/enrollments/roster.ts'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { ChoiceTiles } from '../../shell/kit/fields/ChoiceTiles.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { sectionChoices } from '../roster/yearClasses.ts'
import { resolveScope, STATUS_CLASS_FILTER_MODES, type StatusFilters } from './statusScope.ts'

interface StatusFilterFieldsProps {
  filters: StatusFilters
  onFilter: (changes: Partial<StatusFilters>) => void
  catalogue: ClassRecords
  nameOf: (level: ClassDto) => string
}

export function StatusFilterFields({ filters, onFilter, catalogue, nameOf }: StatusFilterFieldsProps) {
  const scope = resolveScope(filters, catalogue)
  const choices = catalogue.classes.map((level) => ({ value: level.id, label: nameOf(level) }))

  return (
    <CardBody className="tv-academics-fields">
      <Field label="Class filter" required>
        <Select value={scope.mode} onChange={({ target }) => onFilter({ mode: target.value })}>
          {optionsOf(STATUS_CLASS_FILTER_MODES)}
        </Select>
      </Field>
      <Field label="Status">
        <Select value={filters.status} onChange={({ target }) => onFilter({ status: target.value })}>
          {optionsOf([{ value: 'all', label: 'All' }, ...ENROLLMENT_STATUS_OPTIONS])}
        </Select>
      </Field>
      {scope.mode === 'all' && (
        <p className="tv-academics-fields__note tv-text-small tv-muted">
          Showing enrollments across the whole institute.
        </p>
      )}
      {scope.mode === 'single' && (
        <>
          <Field label="Class" required>
            <Select value={scope.classId} onChange={({ target }) => onFilter({ classId: target.value, sectionId: '' })}>
              {optionsOf(choices)}
            </Select>
          </Field>
          <Field label="Section" required>
            <Select value={scope.sectionId} onChange={({ target }) => onFilter({ sectionId: target.value })}>
              {optionsOf(sectionChoices(sortedSections(catalogue.sections, scope.classId)))}
            </Select>
          </Field>
        </>
      )}
      {scope.mode === 'multi' && (
        <div className="tv-academics-fields__all">
          <ChoiceTiles
            label="Classes"
            required
            options={choices}
            chosen={scope.classIds}
            onChange={(classIds) => onFilter({ classIds: classIds.join() || 'none' })}
          />
        </div>
      )}
    </CardBody>
  )
}
