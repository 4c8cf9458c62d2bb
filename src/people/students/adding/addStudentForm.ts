import type { Uuid } from '../../../core/api/wireTypes.ts'
import { phoneNumberIn } from '../../../core/format/phone.ts'
import type { ClassOption } from '../../../data/classes/classOptions.ts'
import type { Gender } from '../../../data/people/students.ts'
import type { FieldErrors } from '../../../shell/form/useFormValues.ts'

export interface AddStudentForm {
  firstName: string
  surname: string
  /** The ids of the chosen class and section; "" when there is nothing to choose. */
  className: Uuid
  section: Uuid
  gender: Gender | ''
  dateOfBirth: string
  admissionNumber: string
  rollNo: string
  parentName: string
  /** Digits only, ten at most. */
  parentPhone: string
  address: string
}

export const BLANK_STUDENT_FORM: AddStudentForm = {
  firstName: '',
  surname: '',
  className: '',
  section: '',
  gender: '',
  dateOfBirth: '',
  admissionNumber: '',
  rollNo: '',
  parentName: '',
  parentPhone: '',
  address: '',
}

/** A form for the next child of the same parent. */
export const siblingForm = ({ parentName, parentPhone, address }: AddStudentForm): AddStudentForm => ({
  ...BLANK_STUDENT_FORM,
  parentName,
  parentPhone,
  address,
})

/** The form with a class and section that exist: those chosen, else the first ones. */
export function withPlace(form: AddStudentForm, classOptions: readonly ClassOption[]): AddStudentForm {
  const chosen =
    classOptions.find(({ value }) => value === form.className) ??
    classOptions.find(({ sections }) => sections.length > 0) ??
    classOptions[0]
  if (!chosen) return form
  const section = chosen.sections.find(({ value }) => value === form.section) ?? chosen.sections[0]
  return { ...form, className: chosen.value, section: section?.value ?? '' }
}

/**
 * The form without a class or section that no longer exists. Their ids change while the form is open if the next
 * academic year begins.
 */
export function withKnownPlace<Form extends AddStudentForm>(form: Form, classOptions: readonly ClassOption[]): Form {
  const level = classOptions.find(({ value }) => value === form.className)
  const section = level?.sections.find(({ value }) => value === form.section)
  return { ...form, className: level?.value ?? '', section: section?.value ?? '' }
}

export const studentErrors = (form: AddStudentForm): FieldErrors<AddStudentForm> => ({
  firstName: !form.firstName.trim() && 'First name is required.',
  surname: !form.surname.trim() && 'Surname is required.',
  className: !form.className && 'Class is required.',
  section: !form.section && 'Section is required.',
  gender: !form.gender && 'Gender is required.',
  rollNo: !form.rollNo.trim() && 'Roll number is required to assign the student to the class.',
  parentName: !form.parentName.trim() && 'Parent name is required.',
  parentPhone: !phoneNumberIn(form.parentPhone) && 'Parent phone must contain exactly 10 digits.',
  address: !form.address.trim() && 'Address is required.',
})
