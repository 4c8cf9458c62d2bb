import type { QueryClient } from '@tanstack/react-query'
import type { CreateMemory } from '../../../core/api/create.ts'
import { formatApiErrorMessage, unansweredError } from '../../../core/api/error.ts'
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
  memory?: CreateMemory
}

interface Outcome {
  /** What to tell the user. */
  text: string
  student: StudentDto
  /** False when the enrollment failed and the student was not deleted again. */
  isPlaced: boolean
}

export async function createAndEnrollStudent(
  instituteId: Uuid,
  { form, place, memory }: NewStudent,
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
      memory,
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
    if (error.fate === 'unconfirmed')
      throw unansweredError(
        `${error.student.displayName} is saved, but perhaps not in the class yet: there was no answer. Try again before you close this form — nothing will be saved twice.`,
      )
    const reason = formatApiErrorMessage(error.cause, '').replace(/\.$/, '')
    const because = reason && `: ${reason}`
    // Throwing keeps the form open, so that the user can correct it and send it again.
    if (error.fate === 'deleted') throw new Error(`Could not assign class/section${because}. Student was not saved.`)
    const text =
      error.fate === 'elsewhere'
        ? `${error.student.displayName} is already in another class. Change it in Enrollments if that is wrong.`
        : `Class assignment failed and cleanup failed${because}. Remove the student manually if needed.`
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
