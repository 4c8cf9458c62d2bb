import type { QueryClient } from '@tanstack/react-query'
import { formatApiErrorMessage } from '../../../core/api/error.ts'
import { unqueuedApiClient } from '../../../core/api/unqueued.ts'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import type { ClassSectionSelection } from '../../../data/classes/classOptions.ts'
import type { AdminListResult } from '../../../data/loading.ts'
import {
  type StudentDto,
  type StudentListItem,
  studentDtoToListItem,
  studentsQuery,
} from '../../../data/people/students.ts'
import { createEnrolledStudent, EnrollmentFailure } from '../enrolledStudent.ts'
import type { AddStudentForm } from './addStudentForm.ts'

interface NewStudent {
  form: AddStudentForm
  place: ClassSectionSelection
}

interface Outcome {
  /** What to tell the user. */
  text: string
  student: StudentDto
  /** False when the enrollment failed and the student could not be deleted again. */
  isPlaced: boolean
}

export async function createAndEnrollStudent(
  instituteId: Uuid,
  { form, place }: NewStudent,
  client = unqueuedApiClient(),
): Promise<Outcome> {
  try {
    const student = await createEnrolledStudent(
      {
        instituteId,
        firstName: form.firstName,
        surname: form.surname,
        gender: form.gender || 'prefer_not_to_say',
        address: form.address,
        dateOfBirth: form.dateOfBirth,
        rollNo: form.rollNo.trim(),
        admissionNumber: form.admissionNumber.trim() || null,
        parentName: form.parentName,
        parentPhone: form.parentPhone,
        emergencyContact: form.parentPhone,
      },
      place,
      client,
    )
    const name = student.displayName?.trim() || student.firstName
    const parent = student.parentId ? ' · parent linked' : ''
    return {
      text: `${name} created · assigned to ${place.classLabel} ${place.sectionLabel}${parent}`,
      student,
      isPlaced: true,
    }
  } catch (error) {
    if (!(error instanceof EnrollmentFailure)) throw error
    const reason = formatApiErrorMessage(error.cause, '').replace(/\.$/, '')
    const because = reason && `: ${reason}`
    // Throwing keeps the form open, so that the user can correct it and send it again.
    if (error.isTakenBack) throw new Error(`Could not assign class/section${because}. Student was not saved.`)
    const text = `Class assignment failed and cleanup failed${because}. Remove the student manually if needed.`
    return { text, student: error.student, isPlaced: false }
  }
}

/** Adds the new student to the cached list, so that it shows before the refetch. */
export function showNewStudent(cache: QueryClient, instituteId: Uuid, student: StudentDto) {
  cache.setQueryData<AdminListResult<StudentListItem>>(
    studentsQuery(instituteId).queryKey,
    (list) => list && { status: 'ready', errorMessage: null, items: [studentDtoToListItem(student), ...list.items] },
  )
}
