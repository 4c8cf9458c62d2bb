import type { StudentDetailItem } from '../../../data/people/students.ts'
import type { FieldErrors } from '../../../shell/form/useFormValues.ts'
import type { StudentUpdateInput } from '../../studentWrites.ts'

const CLEARABLE = ['admissionNumber', 'dateOfBirth', 'house', 'bloodGroup', 'emergencyContact'] as const

/**
 * The editable fields of a profile; unknown values are "". Class, section and roll number are missing, because they
 * belong to the enrollment.
 */
export type StudentEditForm = Pick<
  StudentDetailItem,
  'firstName' | 'surname' | 'address' | 'gender' | 'status' | 'accessStatus'
> &
  Record<(typeof CLEARABLE)[number], string>

export function editFormOf(student: StudentDetailItem): StudentEditForm {
  const { firstName, surname, address, gender, status, accessStatus } = student
  const { admissionNumber, dateOfBirth, house, bloodGroup, emergencyContact } = student
  return {
    firstName,
    surname,
    address: address === '—' ? '' : address,
    gender,
    status,
    accessStatus,
    admissionNumber: admissionNumber ?? '',
    dateOfBirth: dateOfBirth ?? '',
    house: house ?? '',
    bloodGroup: bloodGroup ?? '',
    emergencyContact: emergencyContact ?? '',
  }
}

export const editErrors = ({ firstName, surname, address }: StudentEditForm): FieldErrors<StudentEditForm> => ({
  firstName: !firstName.trim() && 'First name is required.',
  surname: !surname.trim() && 'Surname is required.',
  address: !address.trim() && 'Address is required.',
})

/** Returns the changes to send, with null for emptied fields, which clears them. */
export function studentChanges(changes: Partial<StudentEditForm>): StudentUpdateInput {
  const emptied = CLEARABLE.filter((name) => changes[name]?.trim() === '')
  return { ...changes, ...Object.fromEntries(emptied.map((name) => [name, null])) }
}
