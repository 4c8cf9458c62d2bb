import { AUTH_VALIDATION_RULES, newPasswordRefusal } from '../../core/auth/rules.ts'
import { lastTenDigits } from '../../core/format/phone.ts'
import { isSameText } from '../../core/format/searchText.ts'
import { classLevel, countedName, sectionKey } from '../../data/classes/classNames.ts'
import { bareRollNo } from '../enrollments/roster.ts'
import { type ImportReadResult, meansNoValue, type NumberedRow, readImportRows } from './importRows.ts'
import type { SheetRow } from './sheetCells.ts'
import { birthDateRefusal, listed, phoneRefusal } from './valueRefusals.ts'

/** One student as read from the spreadsheet. Values are cell texts, "" for an empty cell. */
export interface StudentImportRow extends NumberedRow {
  firstName: string
  surname: string
  className: string
  parentName: string
  address: string
  parentPhone: string
  gender: string
  dateOfBirth: string
  admissionNumber: string
  rollNo: string
  section: string
  studentPhone: string
  studentEmail: string
  accountPassword: string
}

/** A class of the institute with its sections, as the template offers them. */
export interface ImportClassOption {
  classLabel: string
  sectionLabels: string[]
}

export interface StudentImportContext {
  /** Without classes, class and section are not checked. If several share a label, the first is the active year's. */
  classOptions?: readonly ImportClassOption[]
  /** Why the institute can't give a student the roll number, or null. */
  rollNoRefusal?: (row: StudentImportRow) => string | null
  /** What the import will create for the row's class and section: "section A in Class 5". Null if both exist. */
  newPlace?: (row: StudentImportRow) => string | null
  /** The names of the institute's parents by phone number. */
  parentNames?: ReadonlyMap<string, string>
}

const HEADERS: Record<Exclude<keyof StudentImportRow, 'rowNumber'>, string> = {
  firstName: 'first_name',
  surname: 'surname',
  className: 'class',
  parentName: 'parent_name',
  address: 'address',
  parentPhone: 'parent_phone',
  gender: 'gender',
  dateOfBirth: 'date_of_birth',
  admissionNumber: 'admission_number',
  rollNo: 'roll_no',
  section: 'section',
  studentPhone: 'student_phone',
  studentEmail: 'student_email',
  accountPassword: 'account_password',
}

const REQUIRED_FIELDS = [
  'firstName',
  'surname',
  'className',
  'parentName',
  'address',
  'parentPhone',
  'gender',
] as const satisfies (keyof StudentImportRow)[]

export const STUDENT_IMPORT_COLUMNS = Object.values(HEADERS)
export const STUDENT_IMPORT_REQUIRED_COLUMNS = REQUIRED_FIELDS.map((field) => HEADERS[field])
export const STUDENT_IMPORT_GENDERS = ['Female', 'Male', 'Other', 'Prefer not to say']

const GENDER_WORDS = new Map([
  ['f', 'Female'],
  ['girl', 'Female'],
  ['m', 'Male'],
  ['boy', 'Male'],
])

/**
 * "5", "5th" and "V" become the institute's own label, "Class 5", and "MPC First Year" becomes "MPC · 1st Year". A name
 * that fits several labels, or none, stays and is reported as an error.
 */
function ownClassLabel(className: string, classOptions: readonly ImportClassOption[]): string {
  const labels = [...new Set(classOptions.map(({ classLabel }) => classLabel))]
  if (labels.some((label) => isSameText(label, className))) return className
  const name = countedName(className)
  const [label, ...others] = labels.filter((known) => name && countedName(known) === name)
  return label && others.length === 0 ? label : className
}

/** Whether the row requests a portal login for the student. */
export const wantsStudentLogin = ({ studentPhone, studentEmail, accountPassword }: StudentImportRow) =>
  /\d/.test(studentPhone) || studentEmail.trim() !== '' || !meansNoValue(accountPassword)

export function validateStudentImportRow(
  row: StudentImportRow,
  rowNumber: number,
  { classOptions = [], rollNoRefusal = () => null }: StudentImportContext = {},
): string[] {
  const messages: string[] = REQUIRED_FIELDS.filter((field) => !row[field].trim()).map(
    (field) => `${HEADERS[field]} is required.`,
  )
  const refuse = (message: string | false | null) => {
    if (message) messages.push(message)
  }
  const { parentPhone, gender, dateOfBirth, studentPhone, studentEmail, accountPassword } = row
  const needsLogin = wantsStudentLogin(row)

  refuse(parentPhone.trim() && phoneRefusal('parent_phone', parentPhone))
  const isKnownGender = STUDENT_IMPORT_GENDERS.some((known) => isSameText(known, gender))
  refuse(
    gender.trim() !== '' &&
      !isKnownGender &&
      `gender is not valid: "${gender}". Use ${listed(STUDENT_IMPORT_GENDERS)}.`,
  )
  refuse(birthDateRefusal(dateOfBirth))
  refuse(
    needsLogin && !/\d/.test(studentPhone) && !studentEmail.trim() && 'enter student_phone, student_email, or both.',
  )
  refuse(studentPhone.trim() && phoneRefusal('student_phone', studentPhone))
  const isEmail = AUTH_VALIDATION_RULES.email.pattern.test(studentEmail.trim())
  refuse(studentEmail.trim() !== '' && !isEmail && `student_email is not valid: "${studentEmail}".`)
  const passwordRefusal = newPasswordRefusal(accountPassword, 'account_password must contain at least 8 characters.')
  refuse(needsLogin && passwordRefusal)
  messages.push(...placeMessages(row, classOptions))
  refuse(rollNoRefusal(row))
  return messages.map((message) => `Row ${rowNumber}: ${message}`)
}

function placeMessages({ className, section }: StudentImportRow, classOptions: readonly ImportClassOption[]): string[] {
  if (classOptions.length === 0 || !className.trim()) return []
  const [level, ...earlier] = classOptions.filter(({ classLabel }) => isSameText(classLabel, className))
  if (!level) {
    const names = classOptions.map(({ classLabel }) => classLabel)
    return [`class "${className}" is not in this institute’s class list. Use ${listed(names)}.`]
  }
  const { classLabel, sectionLabels } = level
  if (section.trim()) {
    const known = [level, ...earlier].flatMap((option) => option.sectionLabels)
    // "10-A" is section A, but only in Class 10.
    const number = /^\d+(?=[\s.:-]*[a-z])/i.exec(section)?.[0]
    const isOfOtherClass = number !== undefined && Number(number) !== classLevel(classLabel).year
    const isMeant = (label: string) => !isOfOtherClass && sectionKey(label) === sectionKey(section)
    if (known.some((label) => isSameText(label, section) || isMeant(label))) return []
    const advice = known.length > 0 ? `Use ${listed(known)}.` : 'Create it in Classes first.'
    return [`section "${section}" is not valid for class "${classLabel}". ${advice}`]
  }
  return sectionLabels.length > 1 ? ['section is required when the class has more than one section.'] : []
}

export function readStudentImportRows(
  sheet: readonly SheetRow[],
  context: StudentImportContext = {},
): ImportReadResult<StudentImportRow> {
  const repetition = repeatedRollNumbers()
  const { rows, errors, notes } = readImportRows<StudentImportRow>(sheet, {
    headers: HEADERS,
    required: STUDENT_IMPORT_REQUIRED_COLUMNS,
    dates: [HEADERS.dateOfBirth],
    password: HEADERS.accountPassword,
    settle: (row) => ({
      ...row,
      className: ownClassLabel(row.className, context.classOptions ?? []),
      gender: GENDER_WORDS.get(row.gender.toLowerCase()) ?? row.gender,
    }),
    validate: (row, rowNumber) => [...validateStudentImportRow(row, rowNumber, context), ...repetition(row, rowNumber)],
  })
  return { rows, errors, notes: [...notes, ...newPlaceNotes(rows, context), ...sharedPhoneNotes(rows, context)] }
}

function newPlaceNotes(rows: readonly StudentImportRow[], { newPlace = () => null }: StudentImportContext): string[] {
  const firstRows = new Map<string, number>()
  for (const row of rows) {
    const place = newPlace(row)
    if (place && !firstRows.has(place)) firstRows.set(place, row.rowNumber)
  }
  return [...firstRows].map(([place, rowNumber]) => `Row ${rowNumber}: the import will create ${place}.`)
}

/** Names the rows whose student will get another parent, because the service knows parents by their phone number. */
function sharedPhoneNotes(rows: readonly StudentImportRow[], { parentNames }: StudentImportContext): string[] {
  const known = new Map(
    Array.from(parentNames ?? [], ([phone, name]) => [phone, { name, place: 'your list of parents' }]),
  )
  return rows.flatMap(({ parentPhone, parentName, rowNumber }) => {
    const phone = lastTenDigits(parentPhone)
    const parent = known.get(phone)
    if (!parent) known.set(phone, { name: parentName, place: `row ${rowNumber}` })
    if (!parent || isSameText(parent.name, parentName)) return []
    return [
      `Row ${rowNumber}: parent_phone ${phone} belongs to ${parent.name} in ${parent.place}, who will become the parent here too, not ${parentName}.`,
    ]
  })
}

/** Returns a function that reports a row whose roll number an earlier row already uses in the same section. */
function repeatedRollNumbers() {
  const rowOf = new Map<string, number>()
  return ({ className, section, rollNo }: StudentImportRow, rowNumber: number): string[] => {
    if (!rollNo.trim()) return []
    const seat = [className, sectionKey(section) || 'A', bareRollNo(rollNo)].join('\n').toLowerCase()
    const earlier = rowOf.get(seat)
    if (earlier !== undefined) return [`Row ${rowNumber}: roll_no "${rollNo}" is already in row ${earlier}.`]
    rowOf.set(seat, rowNumber)
    return []
  }
}
