import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { classesOfYear, NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { openPlaces } from '../../people/enrollments/roster.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import {
  classChoices,
  type Place,
  placeIn,
  sectionChoices,
  sectionsOfClass,
  yearChoices,
} from '../roster/yearClasses.ts'

/** The year, class and section for a new student. */
export interface Placement extends Place {
  yearId: Uuid
}

interface AcceptancePanelProps {
  instituteId: Uuid
  /** The choices so far. A choice that the year or class does not have is replaced by the first one available. */
  wanted: Partial<Placement>
  onWant: (wanted: Partial<Placement>) => void
  busy: boolean
  onAccept: (placement: Placement) => void
}

export function AcceptancePanel({ instituteId, wanted, onWant, busy, onAccept }: AcceptancePanelProps) {
  const yearsQuery = useCatalogYearsQuery(instituteId)
  const classesQuery = useCatalogClassesQuery(instituteId)
  const failure = yearsQuery.error ?? classesQuery.error
  const years = (yearsQuery.data ?? []).filter(({ status }) => status === 'active' || status === 'upcoming')
  const yearId = (years.find(({ id }) => id === wanted.yearId) ?? years[0])?.id ?? ''
  const classes = classesOfYear(openPlaces(classesQuery.data ?? NO_CLASSES), yearId)
  const { classId, sectionId } = placeIn(classes, wanted)

  return (
    <div className="tv-acceptance">
      <p className="tv-muted tv-text-small">
        Place the new destination student into this institute&apos;s academic structure. Source student row is never
        re-homed.
      </p>
      {failure && (
        <p role="alert" className="tv-danger-text">
          {failure.message}
        </p>
      )}
      <Field label="Academic year" required>
        <Select value={yearId} onChange={({ target }) => onWant({ yearId: target.value })}>
          <option value="">Select year</option>
          {optionsOf(yearChoices(years))}
        </Select>
      </Field>
      <Field label="Class" required>
        <Select value={classId} disabled={!yearId} onChange={({ target }) => onWant({ yearId, classId: target.value })}>
          <option value="">Select class</option>
          {optionsOf(classChoices(classes.classes))}
        </Select>
      </Field>
      <Field label="Section" required>
        <Select
          value={sectionId}
          disabled={!classId}
          onChange={({ target }) => onWant({ yearId, classId, sectionId: target.value })}
        >
          <option value="">Select section</option>
          {optionsOf(sectionChoices(sectionsOfClass(classes, classId)))}
        </Select>
      </Field>
      <Button
        type="button"
        variant="primary"
        loading={busy}
        disabled={!yearId || !classId || !sectionId}
        onClick={() => onAccept({ yearId, classId, sectionId })}
      >
        {busy ? 'Accepting…' : 'Confirm accept'}
      </Button>
    </div>
  )
}
