import type { ApiClient } from '../../core/api/client.ts'
import type { CreateMemory } from '../../core/api/create.ts'
import { hasNoResponse, isConflictError, SessionOverError } from '../../core/api/error.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import { listEnrollments } from '../../data/academics/enrollments.ts'
import type { ClassSectionSelection } from '../../data/classes/classOptions.ts'
import type { StudentDto } from '../../data/people/students.ts'
import { createEnrollment } from '../enrollmentWrites.ts'
import { createStudent, deleteStudent, type StudentCreateInput } from '../studentWrites.ts'
import { correctNewStudent } from './correctNewStudent.ts'

interface NewStudent
  extends Omit<StudentCreateInput, 'classLabel' | 'sectionLabel' | 'status' | 'accessStatus' | 'parentRelationship'> {
  rollNo: string
}

/** The student was created but could not be enrolled. `cause` holds the reason. */
export class EnrollmentFailure extends Error {
  readonly student: StudentDto
  /**
   * What became of the student: deleted again, left over without a class, so that the user has to remove it, enrolled
   * elsewhere by a colleague, or kept because the enrollment got no answer and may have arrived.
   */
  readonly fate: 'deleted' | 'left over' | 'elsewhere' | 'unconfirmed'

  constructor(student: StudentDto, fate: EnrollmentFailure['fate'], cause: unknown) {
    super('Enrollment failed', { cause })
    this.student = student
    this.fate = fate
  }
}

/**
 * Creates and enrolls a student. If enrolling fails, the student is deleted again, as it would be missing from every
 * roster.
 */
export async function createEnrolledStudent(
  student: NewStudent,
  place: ClassSectionSelection,
  client: ApiClient,
  memory?: CreateMemory,
): Promise<StudentDto> {
  const { instituteId, rollNo, parentName = '', parentPhone = '' } = student
  const { academicYearId, classId, sectionId, classLabel, sectionLabel } = place
  const guardian = { name: parentName, phone: parentPhone }
  const wanted = { instituteId, guardian, seat: { academicYearId, classId, sectionId, rollNo } }
  const created = await createStudent(
    {
      ...student,
      classLabel: classLabel || null,
      sectionLabel: sectionLabel || null,
      status: 'active',
      accessStatus: 'active',
      parentRelationship: 'guardian',
    },
    client,
    {
      memory,
      correct: (id, changes) => correctNewStudent(id, changes, wanted, client),
      afterwards: 'must still be enrolled',
    },
  )
  const ofStudent = { instituteId, academicYearId, studentId: created.id }
  const enrollment = { ...ofStudent, classId, sectionId, rollNo, enrolledOn: toUtcDateKey(), status: 'active' } as const
  try {
    await createEnrollment(enrollment, client)
  } catch (error) {
    // The student is saved, so the enrollment waits in the offline queue for the next sign-in.
    if (error instanceof SessionOverError) await createEnrollment(enrollment)
    // Adding or importing the same student again finds out whether the enrollment has arrived.
    if (hasNoResponse(error)) throw new EnrollmentFailure(created, 'unconfirmed', error)
    // A colleague may have found the student of an earlier attempt without a class, and enrolled them. Keep that.
    const [seat] = isConflictError(error)
      ? await listEnrollments({ ...ofStudent, status: 'active' }, client).catch(() => [])
      : []
    if (seat?.sectionId === sectionId) return created
    if (seat) throw new EnrollmentFailure(created, 'elsewhere', error)
    const isTakenBack = await deleteStudent(created.id, client).then(
      () => true,
      () => false,
    )
    throw new EnrollmentFailure(created, isTakenBack ? 'deleted' : 'left over', error)
  }
  return created
}
