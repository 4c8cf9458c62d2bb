import type { AcademicYearListItem } from '../../data/academicYears.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import {
  type ClassFilters,
  classChoices,
  type Place,
  sectionChoices,
  sectionsOfClass,
  type YearClasses,
  yearChoices,
  yearClassChoices,
  yearSectionChoices,
} from '../roster/yearClasses.ts'

interface Scope extends ClassFilters {
  yearId: string
  targetYearId: string
}

interface PromotionScopeProps {
  years: AcademicYearListItem[]
  /** Of the source year. */
  classes: YearClasses
  /** Of the target year. */
  target: YearClasses
  scope: Scope
  onScope: (changes: Partial<Scope>) => void
  /** Where students go for whom nothing else is chosen. */
  place: Place
  onPlace: (place: Partial<Place>) => void
}

export function PromotionScope({ years, classes, target, scope, onScope, place, onPlace }: PromotionScopeProps) {
  const { yearId, targetYearId, classId, sectionId } = scope
  const targetYear = years.find(({ id }) => id === targetYearId)
  const lacksPlaces = classes.sections.length > 0 && target.sections.length === 0
  return (
    <Card>
      <CardHeader title="Promotion scope" hint="Source year roster → target year placements" />
      <CardBody className="tv-academics-fields tv-academics-fields--six">
        <Field label="Source academic year" required>
          <Select
            value={yearId}
            onChange={(event) => onScope({ yearId: event.target.value, classId: 'all', sectionId: 'all' })}
          >
            {optionsOf(yearChoices(years))}
          </Select>
        </Field>
        <Field label="Class filter">
          <Select value={classId} onChange={(event) => onScope({ classId: event.target.value, sectionId: 'all' })}>
            {optionsOf(yearClassChoices(classes))}
          </Select>
        </Field>
        <Field label="Section filter">
          <Select value={sectionId} onChange={(event) => onScope({ sectionId: event.target.value })}>
            {optionsOf(yearSectionChoices(classes, classId))}
          </Select>
        </Field>
        <Field label="Target academic year" required>
          <Select value={targetYearId} onChange={(event) => onScope({ targetYearId: event.target.value })}>
            {optionsOf(yearChoices(years))}
          </Select>
        </Field>
        <Field label="Default target class">
          <Select value={place.classId} onChange={(event) => onPlace({ classId: event.target.value })}>
            {optionsOf(classChoices(target.classes))}
          </Select>
        </Field>
        <Field label="Default target section">
          <Select
            value={place.sectionId}
            onChange={(event) => onPlace({ classId: place.classId, sectionId: event.target.value })}
          >
            {optionsOf(sectionChoices(sectionsOfClass(target, place.classId)))}
          </Select>
        </Field>
        {targetYear && lacksPlaces && (
          <p role="status" className="tv-academics-fields__all tv-text-small tv-warning-text">
            {targetYear.label} has no classes to promote to.{' '}
            {targetYear.status === 'active'
              ? 'Create them under Classes first.'
              : 'Activate it, then create them under Classes. The students wait here meanwhile.'}
          </p>
        )}
      </CardBody>
    </Card>
  )
}
