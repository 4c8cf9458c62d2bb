import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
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
  yearChoices,
  yearClassChoices,
  yearSectionChoices,
} from '../roster/yearClasses.ts'
import { laterYears } from '../roster/yearOrder.ts'

interface Scope extends ClassFilters {
  yearId: string
  targetYearId: string
}

interface PromotionScopeProps {
  years: AcademicYearListItem[]
  /** The classes of the source year. */
  classes: ClassRecords
  /** The classes of the target year. */
  target: ClassRecords
  scope: Scope
  onScope: (changes: Partial<Scope>) => void
  /** The default target class and section, for students without their own choice. */
  place: Place
  onPlace: (place: Partial<Place>) => void
  /** Why students can't be promoted into the target year. */
  refusal: string | null
}

export function PromotionScope(props: PromotionScopeProps) {
  const { years, classes, target, scope, onScope, place, onPlace, refusal } = props
  const { yearId, targetYearId, classId, sectionId } = scope
  const source = years.find(({ id }) => id === yearId)
  const later = laterYears(years, source)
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
            {optionsOf(yearChoices(later.length > 0 || !source ? later : [source]))}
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
        {refusal && (
          <p role="status" className="tv-academics-fields__all tv-text-small tv-warning-text">
            {refusal}
          </p>
        )}
      </CardBody>
    </Card>
  )
}
