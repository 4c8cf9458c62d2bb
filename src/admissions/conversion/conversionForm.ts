import { parseDateToIso } from '../../core/format/dates.ts'
import { phoneNumberIn } from '../../core/format/phone.ts'
import type { AdmissionDetailItem } from '../../data/admissions/admissions.ts'
import { type ClassLevel, classLevel, normalizeClassKey } from '../../data/classes/classNames.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { GENDERS, type GuardianRelationship } from '../../data/people/students.ts'
import { emailError } from '../../people/emailError.ts'
import { type AddStudentForm, studentErrors } from '../../people/students/adding/addStudentForm.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'

export interface ConversionForm extends AddStudentForm {
  parentRelationship: GuardianRelationship
  parentEmail: string
  createParentAccount: boolean
}

/**
 * Finds the institute's class for an application: "Grade 10" and "Class 10 Science" match "Class 10", "2nd Year" the
 * first class of that year, "MPC" the class "MPC 1st Year". Otherwise the first class.
 */
export function appliedClass(grade: string, classOptions: readonly ClassOption[]): ClassOption | undefined {
  const applied = classLevel(grade)
  const options = classOptions.map((option) => ({ option, ...classLevel(option.label) }))
  const isSameYear = ({ year }: ClassLevel) => year !== null && year === applied.year
  const isSameStream = ({ stream }: ClassLevel) =>
    stream !== '' && applied.stream !== '' && (stream.includes(applied.stream) || applied.stream.includes(stream))
  const found =
    options.find(({ option }) => normalizeClassKey(option.label) === normalizeClassKey(grade)) ??
    options.find((level) => isSameYear(level) && isSameStream(level)) ??
    options.find(isSameYear) ??
    options.find(isSameStream) ??
    options[0]
  return found?.option
}

/** The form values that select this class and its first section. */
export const placeIn = (option: ClassOption | undefined): Pick<ConversionForm, 'className' | 'section'> => ({
  className: option?.value ?? '',
  section: option?.sections[0]?.value ?? '',
})

const genderOf = (text: string) => GENDERS.find((gender) => gender === text.toLowerCase().replaceAll(' ', '_')) ?? ''

/** The child's guardian. If the guardian is also named as father or mother, that relationship is used. */
function guardianOf({ guardianName, fatherName, motherName }: AdmissionDetailItem['parent']) {
  const parentName = guardianName || fatherName || motherName
  const isSame = (name: string) => name !== '' && name.toLowerCase() === parentName.toLowerCase()
  const parentRelationship = isSame(fatherName) ? 'father' : isSame(motherName) ? 'mother' : 'guardian'
  return { parentName, parentRelationship } as const
}

/** Fills the form with the values of the application. */
export function conversionForm(application: AdmissionDetailItem, classOptions: readonly ClassOption[]): ConversionForm {
  const { student, parent, address, grade } = application
  const [firstName = '', ...surnames] = student.name.split(/\s+/)
  return {
    firstName,
    surname: surnames.join(' '),
    ...placeIn(appliedClass(grade, classOptions)),
    gender: genderOf(student.gender),
    dateOfBirth: parseDateToIso(student.dateOfBirth) ?? '',
    // The office assigns this number. The application only has a database id.
    admissionNumber: '',
    rollNo: '',
    ...guardianOf(parent),
    parentPhone: phoneNumberIn(parent.mobile) ?? parent.mobile.trim(),
    parentEmail: parent.email.toLowerCase(),
    address,
    createParentAccount: false,
  }
}

/** Returns the errors in the form. Unlike for other new students, the roll number is optional. */
export const conversionErrors = (form: ConversionForm): FieldErrors<ConversionForm> => ({
  ...studentErrors(form),
  rollNo: null,
  parentPhone: !phoneNumberIn(form.parentPhone) && 'Parent phone must contain exactly 10 digits.',
  parentEmail: emailError(form.parentEmail),
})
