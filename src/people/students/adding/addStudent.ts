import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query'
import { formatApiErrorMessage } from '../../../core/api/error.ts'
import { unqueuedApiClient } from '../../../core/api/unqueued.ts'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { toUtcDateKey } from '../../../core/format/dates.ts'
import type { ClassSectionSelection } from '../../../data/classOptions.ts'
import { type StudentDto, type StudentsResult, studentDtoToListItem, studentsQuery } from '../../../data/students.ts'
import { useFailureToast } from '../../../shell/toast/useFailureToast.ts'
import { useToast } from '../../../shell/toast/useToast.ts'
import type { AddStudentForm } from './addStudentForm.ts'
import { createEnrollment } from '../../enrollmentWrites.ts'
import { createStudent, deleteStudent, refreshStudents } from '../../studentWrites.ts'

interface NewStudent {
  form: AddStudentForm
  place: ClassSectionSelection
}

interface Outcome {
  /** What to tell the user. */
  text: string
  student: StudentDto
}

function create(instituteId: Uuid, { form, place }: NewStudent, client: ReturnType<typeof unqueuedApiClient>) {
  return createStudent(
    {
      instituteId,
      firstName: form.firstName,
      surname: form.surname,
      gender: form.gender || 'prefer_not_to_say',
      address: form.address,
      dateOfBirth: form.dateOfBirth,
      classLabel: place.classLabel || null,
      sectionLabel: place.sectionLabel || null,
      rollNo: form.rollNo.trim(),
      admissionNumber: form.admissionNumber.trim() || null,
      status: 'active',
      accessStatus: 'active',
      parentName: form.parentName,
      parentPhone: form.parentPhone,
      parentRelationship: 'guardian',
    },
    client,
  )
}

/**
 * Creates the student and enrols it. A student in no class would be missing from every roster, so it is taken back: the
 * form can be corrected and sent again.
 */
export async function createAndEnrollStudent(
  instituteId: Uuid,
  { form, place }: NewStudent,
  client = unqueuedApiClient(),
): Promise<Outcome> {
  const student = await create(instituteId, { form, place }, client)
  try {
    const { academicYearId, classId, sectionId } = place
    const enrollment = { instituteId, academicYearId, classId, sectionId, studentId: student.id }
    const rollNo = form.rollNo.trim()
    await createEnrollment({ ...enrollment, rollNo, enrolledOn: toUtcDateKey(), status: 'active' }, client)
  } catch (error) {
    const reason = formatApiErrorMessage(error, '').replace(/\.$/, '')
    const because = reason && `: ${reason}`
    const isGone = await deleteStudent(student.id, client).then(
      () => true,
      () => false,
    )
    if (isGone) throw new Error(`Could not assign class/section${because}. Student was not saved.`)
    const text = `Class assignment failed and cleanup failed${because}. Remove the student manually if needed.`
    return { text, student }
  }
  const name = student.displayName?.trim() || student.firstName
  const parent = student.parentId ? ' · parent linked' : ''
  return { text: `${name} created · assigned to ${place.classLabel} ${place.sectionLabel}${parent}`, student }
}

/** Screens with the list of all students show the new one before they have read it again. */
function showFirst(cache: QueryClient, instituteId: Uuid, student: StudentDto) {
  cache.setQueryData<StudentsResult>(
    studentsQuery(instituteId).queryKey,
    (list) => list && { status: 'ready', errorMessage: null, items: [studentDtoToListItem(student), ...list.items] },
  )
}

export function useAddStudent(instituteId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  const toastFailure = useFailureToast()
  return useMutation({
    mutationFn: (added: NewStudent) => createAndEnrollStudent(instituteId, added),
    onSuccess({ text, student }) {
      toast(text)
      showFirst(cache, instituteId, student)
      void refreshStudents(cache, instituteId)
    },
    onError: (error) => toastFailure(error, 'Failed to create student'),
  })
}
