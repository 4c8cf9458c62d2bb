import type { Uuid } from '../../../core/api/wireTypes.ts'
import type { ClassOption } from '../../../data/classOptions.ts'
import type { Gender } from '../../../data/students.ts'

export interface AddStudentForm {
  firstName: string
  surname: string
  /** Values of the two selects; "" without one to choose. */
  className: Uuid
  section: Uuid
  gender: Gender | ''
  dateOfBirth: string
  admissionNumber: string
  rollNo: string
  parentName: string
  /** Digits alone, ten at most. */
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

/** The next child of the same parent. */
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

/** What keeps the form from being sent, in the order of its fields. */
export function validateStudentForm(form: AddStudentForm): string[] {
  const isGiven = (name: keyof AddStudentForm) => form[name].trim() !== ''
  const rules: [boolean, string][] = [
    [isGiven('firstName'), 'First name is required.'],
    [isGiven('surname'), 'Surname is required.'],
    [isGiven('className'), 'Class is required.'],
    [isGiven('section'), 'Section is required.'],
    [isGiven('rollNo'), 'Roll number is required to assign the student to the class.'],
    [isGiven('parentName'), 'Parent name is required.'],
    [/^\d{10}$/.test(form.parentPhone), 'Parent phone must contain exactly 10 digits.'],
    [isGiven('address'), 'Address is required.'],
    [isGiven('gender'), 'Gender is required.'],
  ]
  return rules.flatMap(([isKept, message]) => (isKept ? [] : [message]))
}
