import { classFilterChoices, sectionFilterChoices } from '../../data/classes/classFilters.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { isCollegeMode } from '../../data/device/academicStructure.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { NumberField } from '../../shell/kit/fields/NumberField.tsx'
import { CascadingFiltersMenu } from '../../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import type { FiltersMenu } from '../../shell/kit/filters/useFiltersMenu.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import type { StudentPageFilters } from './studentFilters.ts'
import { STUDENT_STATUS_LABELS } from './studentWording.ts'

interface StudentsToolbarProps {
  filters: StudentPageFilters
  onFilter: (changes: Partial<StudentPageFilters>) => void
  classOptions: ClassOption[]
  filtersMenu: FiltersMenu
}

const STATUS_CHOICES = Object.entries(STUDENT_STATUS_LABELS).map(([value, label]) => ({ value, label }))

export function StudentsToolbar({ filters, onFilter, classOptions, filtersMenu }: StudentsToolbarProps) {
  const college = isCollegeMode()
  const list = listFilters(filters, onFilter)

  function chooseClass(chosen: string) {
    const hasSection = sectionFilterChoices(classOptions, chosen).some(({ value }) => value === filters.section)
    onFilter({ class: chosen, section: hasSection ? filters.section : 'all' })
  }

  return (
    <PageToolbar>
      <AddressSearchInput placeholder="Search by name or ID…" value={filters.q} onSearch={(q) => onFilter({ q })} />
      <CascadingFiltersMenu
        menu={filtersMenu}
        groups={[
          list('status', 'Status', 'All', STATUS_CHOICES),
          {
            ...list(
              'class',
              college ? 'Year' : 'Class',
              college ? 'All years' : 'All classes',
              classFilterChoices(classOptions),
            ),
            onChange: chooseClass,
          },
          list('section', 'Section', 'All', sectionFilterChoices(classOptions, filters.class)),
        ]}
      >
        <MoreStudentFilters filters={filters} onFilter={onFilter} />
      </CascadingFiltersMenu>
    </PageToolbar>
  )
}

/** Shown at the end of the filters menu. */
function MoreStudentFilters({ filters, onFilter }: Pick<StudentsToolbarProps, 'filters' | 'onFilter'>) {
  const hasClass = filters.class !== 'all' || filters.section !== 'all'
  return (
    <section aria-label="More filters" className="tv-students__filters">
      <Field label="Min attendance %">
        <NumberField value={null} max={100} fieldSize="compact" placeholder="0" disabled />
      </Field>
      <p className="tv-text-tiny tv-muted">This list does not include attendance</p>
      {hasClass && (
        <Button type="button" size="sm" onClick={() => onFilter({ class: 'all', section: 'all' })}>
          Clear class filter
        </Button>
      )}
    </section>
  )
}
