import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { byId } from '../../data/byId.ts'
import { buildClassSelectOptions, buildSectionSelectOptions, type ClassCatalogue } from '../../data/classOptions.ts'
import { useSubjectTeachersQuery } from '../../data/teacherAssignments.ts'

interface CurrentTeachersProps {
  subjectId: Uuid
  academicYearId: Uuid
  catalogue: Pick<ClassCatalogue, 'classes' | 'sections'>
}

/** Which sections of a year have a teacher of the subject, in the order of the classes. */
export function CurrentTeachers({ subjectId, academicYearId, catalogue: { classes, sections } }: CurrentTeachersProps) {
  const { data: assignments = [] } = useSubjectTeachersQuery(useInstituteContext().activeInstituteId)
  const own = assignments.filter(
    (assignment) => assignment.subjectId === subjectId && assignment.academicYearId === academicYearId,
  )
  if (own.length === 0) return null
  const classesById = byId(classes)
  const taught = buildClassSelectOptions(classes)
    .flatMap(({ id }) => buildSectionSelectOptions(id, sections, classesById, { includeClassInLabel: true }))
    .map(({ id, label }) => ({
      id,
      label,
      teachers: own.filter(({ sectionId }) => sectionId === id).map(({ teacher }) => teacher),
    }))
    .filter(({ teachers }) => teachers.length > 0)
  return (
    <section className="tv-subject-sections">
      <h3 className="tv-subject-sections__title">Current assignments</h3>
      <dl className="tv-subject-sections__list">
        {taught.map(({ id, label, teachers }) => (
          <div key={id}>
            <dt className="tv-muted">{label}</dt>
            <dd>{teachers.join(', ')}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}
