import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import {
  enrollmentStatusLabel,
  useEndedEnrollmentsQuery,
  useEnrollmentsListQuery,
} from '../../data/academics/enrollments.ts'
import { formatSectionKeyLabel } from '../../data/classes/gradeKeys.ts'
import { hasLeft, type StudentListItem } from '../../data/people/students.ts'
import { chooseYear } from '../enrollments/roster.ts'
import { isOnlyInProfile } from './otherStatus.ts'

/** The student's class, with the enrollment's status if it contradicts the profile's status next to it. */
export function StudentPlace({ student }: { student: StudentListItem }) {
  if (isOnlyInProfile(student)) return <EndedEnrollment student={student} />
  if (student.classLabel && hasLeft(student)) return <FormerPlace student={student} />
  return formatSectionKeyLabel(student.grade)
}

/**
 * The class of a student who has left. Graduates may keep the class in their profile, so only the enrollments tell who
 * is still enrolled.
 */
function FormerPlace({ student }: { student: StudentListItem }) {
  const { activeInstituteId } = useInstituteContext()
  const { data: enrolled } = useEnrollmentsListQuery(activeInstituteId, { status: 'active' })
  const isEnrolled = enrolled?.items.some(({ studentId }) => studentId === student.id)
  const place = formatSectionKeyLabel(student.grade)
  return isEnrolled ? `${place} · still enrolled` : place
}

/**
 * Shows how the student's last enrollment ended. It is a component of its own, so that ended enrollments are requested
 * only for the few students without a class.
 */
function EndedEnrollment({ student }: { student: StudentListItem }) {
  const { activeInstituteId } = useInstituteContext()
  const { data: years = [] } = useCatalogYearsQuery(activeInstituteId)
  const { data: ended } = useEndedEnrollmentsQuery(activeInstituteId, chooseYear(years)?.id)
  const last = ended?.items
    .filter(({ studentId }) => studentId === student.id)
    .toSorted((a, b) => a.enrolledOn.localeCompare(b.enrolledOn))
    .at(-1)
  return last ? enrollmentStatusLabel(last.status) : student.grade
}
