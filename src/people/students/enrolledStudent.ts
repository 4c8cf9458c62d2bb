import type { ApiClient } from '../../core/api/client.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import type { ClassSectionSelection } from '../../data/classes/classOptions.ts'
import type { StudentDto } from '../../data/people/students.ts'
import { createEnrollment } from '../enrollmentWrites.ts'
import { createStudent, deleteStudent, type StudentCreateInput } from '../studentWrites.ts'

interface NewStudent
  extends Omit<StudentCreateInput, 'classLabel' | 'sectionLabel' | 'status' | 'accessStatus' | 'parentRelationship'> {
  rollNo: string
}

/** The student was created but could not be enrolled. `cause` holds the reason. */
export class EnrollmentFailure extends Error {
  readonly student: StudentDto
  /** Whether the student was deleted again. If not, the user has to remove it. */
  readonly isTakenBack: boolean

  constructor(student: StudentDto, isTakenBack: boolean, cause: unknown) {
    super('Enrollment failed', { cause })
    this.student = student
    this.isTakenBack = isTakenBack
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
): Promise<StudentDto> {
  const { instituteId, rollNo } = student
  const { academicYearId, classId, sectionId, classLabel, sectionLabel } = place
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
  )
  const enrollment = { instituteId, academicYearId, classId, sectionId, studentId: created.id, rollNo }
  try {
    await createEnrollment({ ...enrollment, enrolledOn: toUtcDateKey(), status: 'active' }, client)
  } catch (error) {
    const isTakenBack = await deleteStudent(created.id, client).then(
      () => true,
      () => false,
    )
    throw new EnrollmentFailure(created, isTakenBack, error)
  }
  return created
}
