import { AUTH_VALIDATION_RULES } from '../../core/auth/rules.ts'
import { isSameText } from '../../core/format/searchText.ts'
import { normalizeClassKey } from '../../data/classes/classNames.ts'
import { importedDay } from './importDates.ts'
import { type ImportReadResult, type NumberedRow, readImportRows } from './importRows.ts'
import type { SheetRow } from './sheetCells.ts'
import { birthDateRefusal, listed, phoneRefusal } from './valueRefusals.ts'

/** One teacher as read from the spreadsheet. Values are cell texts, "" for an empty cell. */
export interface TeacherImportRow extends NumberedRow {
  displayName: string
  phone: string
  /** "General" when the cell is blank. */
  department: string
  email: string
  employeeId: string
  qualification: string
  teachingScope: string
  /** `subjects`, `assignedSections` and `classTeacherSections` may hold several values, see `splitImportList`. */
  subjects: string
  assignedSections: string
  classTeacherSections: string
  /** `dateOfBirth` and `joinedOn` are "YYYY-MM-DD" if the cell holds a valid date, else the text of the cell. */
  dateOfBirth: string
  joinedOn: string
}

interface TeacherImportContext {
  /** Without labels, sections are not checked. */
  sectionLabels?: readonly string[]
  /** Without names, subjects are not checked. */
  subjectNames?: readonly string[]
  /** The labels of the sections that have a class teacher. */
  ledSections?: readonly string[]
}

const HEADERS: Record<Exclude<keyof TeacherImportRow, 'rowNumber'>, string> = {
  displayName: 'display_name',
  phone: 'phone',
  department: 'department',
  email: 'email',
  employeeId: 'employee_id',
  qualification: 'qualification',
  teachingScope: 'teaching_scope',
  subjects: 'subjects',
  assignedSections: 'assigned_sections',
  classTeacherSections: 'class_teacher_sections',
  dateOfBirth: 'date_of_birth',
  joinedOn: 'joined_on',
}

export const TEACHER_IMPORT_COLUMNS = Object.values(HEADERS)
export const TEACHER_IMPORT_REQUIRED_COLUMNS = [HEADERS.displayName, HEADERS.phone]
export const TEACHING_SCOPE_IMPORT_VALUES = ['subject_teacher', 'activity_coordinator', 'dual_role', 'class_teacher']

/** "G10-A, G10-B" → ["G10-A", "G10-B"] */
export function splitImportList(text: string): string[] {
  const parts = text.split(/[,;|]/).map((part) => part.trim())
  return parts.filter(Boolean)
}

/** "Activity Coordinator" → "activity_coordinator" */
export const scopeWord = (text: string) =>
  text
    .trim()
    .toLowerCase()
    .replace(/[-\s]+/g, '_')

const sectionKey = (label: string) => normalizeClassKey(label.replace(/·(?:\s*sec(?:tion)?\b)?/gi, ' '))

/**
 * "7-B" and "Class 7 · Sec B" become the institute's own label, "CLASS-7-B". Unknown labels stay and are reported as
 * errors.
 */
const ownSectionLabels = (text: string, sectionLabels: readonly string[]) =>
  splitImportList(text)
    .map((label) => sectionLabels.find((known) => sectionKey(known) === sectionKey(label)) ?? label)
    .join(', ')

export function validateTeacherImportRow(
  row: TeacherImportRow,
  rowNumber: number,
  { sectionLabels = [], subjectNames = [] }: TeacherImportContext = {},
): string[] {
  const messages: string[] = []
  const refuse = (message: string | false | null) => {
    if (message) messages.push(message)
  }
  const email = row.email.trim()
  const scope = scopeWord(row.teachingScope)

  refuse(!row.displayName.trim() && 'display_name is required.')
  refuse(phoneRefusal('phone', row.phone))
  refuse(email !== '' && !AUTH_VALIDATION_RULES.email.pattern.test(email) && `email is not valid: "${email}".`)
  refuse(birthDateRefusal(row.dateOfBirth))
  refuse(
    row.joinedOn.trim() !== '' &&
      !importedDay(row.joinedOn) &&
      `joined_on must be a real date (prefer YYYY-MM-DD), not "${row.joinedOn}".`,
  )
  refuse(
    scope !== '' &&
      !TEACHING_SCOPE_IMPORT_VALUES.includes(scope) &&
      `teaching_scope must be ${listed(TEACHING_SCOPE_IMPORT_VALUES)}, not "${row.teachingScope}".`,
  )
  if (sectionLabels.length > 0) {
    const known = new Set(sectionLabels.map(sectionKey))
    for (const field of ['assignedSections', 'classTeacherSections'] as const) {
      for (const label of splitImportList(row[field])) {
        refuse(
          !known.has(sectionKey(label)) &&
            `${HEADERS[field]} value "${label}" is not in this institute’s class list. Use ${listed(sectionLabels)}.`,
        )
      }
    }
    refuse(
      splitImportList(row.classTeacherSections).length > 1 &&
        'class_teacher_sections must be a single section (one homeroom).',
    )
  }
  if (subjectNames.length > 0) {
    for (const name of splitImportList(row.subjects)) {
      refuse(
        !subjectNames.some((known) => isSameText(known, name)) &&
          `subject "${name}" is not in this institute’s subject catalog. Use ${listed(subjectNames)}.`,
      )
    }
  }
  return messages.map((message) => `Row ${rowNumber}: ${message}`)
}

export function readTeacherImportRows(
  sheet: readonly SheetRow[],
  context: TeacherImportContext = {},
): ImportReadResult<TeacherImportRow> {
  const { rows, errors, notes } = readImportRows(sheet, {
    headers: HEADERS,
    required: TEACHER_IMPORT_REQUIRED_COLUMNS,
    dates: [HEADERS.dateOfBirth, HEADERS.joinedOn],
    settle: (row: TeacherImportRow) => ({
      ...row,
      department: row.department || 'General',
      assignedSections: ownSectionLabels(row.assignedSections, context.sectionLabels ?? []),
      classTeacherSections: ownSectionLabels(row.classTeacherSections, context.sectionLabels ?? []),
    }),
    validate: (row, rowNumber) => validateTeacherImportRow(row, rowNumber, context),
  })
  return { rows, errors, notes: [...notes, ...newClassTeacherNotes(rows, context)] }
}

/** Names the rows whose teacher takes over a section from its class teacher, or from an earlier row. */
function newClassTeacherNotes(rows: readonly TeacherImportRow[], { ledSections }: TeacherImportContext): string[] {
  const led = new Set(ledSections)
  return rows.flatMap(({ classTeacherSections: section, displayName, rowNumber }) => {
    if (section && led.has(section)) {
      return [`Row ${rowNumber}: ${section} already has a class teacher, whom ${displayName} will replace.`]
    }
    led.add(section)
    return []
  })
}
