import type { ApiClient } from '../../core/api/client.ts'
import { toUtcDateKey } from '../../core/format/dates.ts'
import type { ClassSectionSelection } from '../../data/classOptions.ts'
import type { StudentDto } from '../../data/students.ts'
import { createEnrollment } from '../enrollmentWrites.ts'
import { createStudent, deleteStudent, type StudentCreateInput } from '../studentWrites.ts'

interface NewStudent
  extends Omit<StudentCreateInput, 'classLabel' | 'sectionLabel' | 'status' | 'accessStatus' | 'parentRelationship'> {
  rollNo: string
}

/** The student was created, but could not be put into the class. The cause tells why. */
export class EnrollmentFailure extends Error {
  readonly student: StudentDto
  /** Else somebody has to remove the student by hand. */
  readonly isTakenBack: boolean

  constructor(student: StudentDto, isTakenBack: boolean, cause: unknown) {
    super('Enrollment failed', { cause })
    this.student = student
    this.isTakenBack = isTakenBack
  }
}

/** Creates a student with the place in a class. One without a place would be missing from every roster, so it is taken back. */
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
