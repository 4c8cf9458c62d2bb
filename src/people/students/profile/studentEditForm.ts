import type { StudentDetailItem } from '../../../data/students.ts'
import type { StudentUpdateInput } from '../../studentWrites.ts'

/** The profile as its form holds it: what is not known is an empty text. */
export type StudentEditForm = Pick<
  StudentDetailItem,
  'firstName' | 'surname' | 'address' | 'gender' | 'status' | 'accessStatus'
> &
  Record<Clearable, string>

const CLEARABLE = [
  'classLabel',
  'sectionLabel',
  'rollNo',
  'admissionNumber',
  'dateOfBirth',
  'house',
  'bloodGroup',
  'emergencyContact',
] as const
type Clearable = (typeof CLEARABLE)[number]

const ofClearable = <Value>(valueOf: (name: Clearable) => Value) =>
  Object.fromEntries(CLEARABLE.map((name) => [name, valueOf(name)])) as Record<Clearable, Value>

export function editFormOf(student: StudentDetailItem): StudentEditForm {
  const { firstName, surname, address, gender, status, accessStatus } = student
  return {
    ...ofClearable((name) => student[name] ?? ''),
    firstName,
    surname,
    address: address === '—' ? '' : address,
    gender,
    status,
    accessStatus,
  }
}

/** Why the form cannot be saved, or null. */
export function editRefusal({ firstName, surname, address }: StudentEditForm): string | null {
  if (!firstName.trim() || !surname.trim()) return 'First name and surname are required.'
  return address.trim() ? null : 'Address is required.'
}

/** An emptied field clears what was known. */
export const changesOf = (form: StudentEditForm): StudentUpdateInput => ({
  ...form,
  ...ofClearable((name) => form[name].trim() || null),
})
