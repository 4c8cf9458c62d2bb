import { parseDateToIso } from '../../core/format/dates.ts'
import { lastTenDigits } from '../../core/format/phone.ts'
import type { AdmissionDetailItem } from '../../data/admissions.ts'
import { type ClassLevel, classLevel, normalizeClassKey } from '../../data/classNames.ts'
import type { ClassOption } from '../../data/classOptions.ts'
import { GENDERS, type GuardianRelationship } from '../../data/students.ts'
import { emailError } from '../../people/emailError.ts'
import { type AddStudentForm, studentErrors } from '../../people/students/adding/addStudentForm.ts'
import type { FieldErrors } from '../../shell/form/useFormValues.ts'

export interface ConversionForm extends AddStudentForm {
  parentRelationship: GuardianRelationship
  parentEmail: string
  createParentAccount: boolean
}

/**
 * The institute's class that an applicant means: "Grade 10" and "Class 10 Science" are its "Class 10", "2nd Year" is the
 * first of its second years, "MPC" its "MPC 1st Year". Else the first class.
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

/** The form with another class, and the first section of it. */
export const placeIn = (option: ClassOption | undefined): Pick<ConversionForm, 'className' | 'section'> => ({
  className: option?.value ?? '',
  section: option?.sections[0]?.value ?? '',
})

const genderOf = (text: string) => GENDERS.find((gender) => gender === text.toLowerCase().replaceAll(' ', '_')) ?? ''

/** Who answers for the child. A father or mother who is named as the guardian stays the father or mother. */
function guardianOf({ guardianName, fatherName, motherName }: AdmissionDetailItem['parent']) {
  const parentName = guardianName || fatherName || motherName
  const isSame = (name: string) => name !== '' && name.toLowerCase() === parentName.toLowerCase()
  const parentRelationship = isSame(fatherName) ? 'father' : isSame(motherName) ? 'mother' : 'guardian'
  return { parentName, parentRelationship } as const
}

/** What the family has written, as the form begins with it. */
export function conversionForm(application: AdmissionDetailItem, classOptions: readonly ClassOption[]): ConversionForm {
  const { student, parent, address, grade } = application
  const [firstName = '', ...surnames] = student.name.split(/\s+/)
  return {
    firstName,
    surname: surnames.join(' '),
    ...placeIn(appliedClass(grade, classOptions)),
    gender: genderOf(student.gender),
    dateOfBirth: parseDateToIso(student.dateOfBirth) ?? '',
    // The office gives one of its own. The application's is an id that nobody can read.
    admissionNumber: '',
    rollNo: '',
    ...guardianOf(parent),
    parentPhone: lastTenDigits(parent.mobile),
    parentEmail: parent.email.toLowerCase(),
    address,
    createParentAccount: false,
  }
}

/** Unlike other new students, an applicant may come without a roll number. */
export const conversionErrors = (form: ConversionForm): FieldErrors<ConversionForm> => ({
  ...studentErrors(form),
  rollNo: null,
  parentPhone: form.parentPhone.length !== 10 && 'Parent phone must contain exactly 10 digits.',
  parentEmail: emailError(form.parentEmail),
})
