import { byId, groupBy } from '../../data/byId.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
import { buildClassSelectOptions, buildSectionSelectOptions } from '../../data/classes/classOptions.ts'
import type { SubjectTeacher } from './useSubjectTeachers.ts'

interface CurrentTeachersProps {
  /** The teachers of one subject in one year. */
  teachers: SubjectTeacher[] | undefined
  catalogue: ClassRecords
}

/** The sections that have a teacher for the subject, in class order. */
export function CurrentTeachers({ teachers = [], catalogue: { classes, sections } }: CurrentTeachersProps) {
  if (teachers.length === 0) return null
  const classesById = byId(classes)
  const ofSection = groupBy(teachers, ({ sectionId }) => sectionId)
  const taught = buildClassSelectOptions(classes)
    .flatMap(({ id }) => buildSectionSelectOptions(id, sections, classesById, { includeClassInLabel: true }))
    .filter(({ id }) => ofSection.has(id))
  return (
    <section className="tv-subject-sections">
      <h3 className="tv-subject-sections__title">Current assignments</h3>
      <dl className="tv-subject-sections__list">
        {taught.map(({ id, label }) => (
          <div key={id}>
            <dt className="tv-muted">{label}</dt>
            <dd>
              {ofSection
                .get(id)!
                .map(({ name }) => name)
                .join(', ')}
            </dd>
          </div>
        ))}
      </dl>
    </section>
  )
}
