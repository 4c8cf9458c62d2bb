import type { ApiClient } from '../../core/api/client.ts'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import { patientApiClient } from '../../core/api/unqueued.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { lastTenDigits } from '../../core/format/phone.ts'
import { listAcademicYears, mapAcademicYears } from '../../data/academics/academicYears.ts'
import { listClassesAndSections } from '../../data/classes/classes.ts'
import type { ClassCatalogue } from '../../data/classes/classOptions.ts'
import type { TeachingScope } from '../../data/people/teachers.ts'
import { withIssues } from '../import/importOutcome.ts'
import { scopeWord, splitImportList, type TeacherImportRow } from '../import/teacherRows.ts'
import { type CreateTeacherInput, createTeacher } from '../teacherWrites.ts'
import { matchHomeroomSectionIds, sectionsInUse, yearOfTeachers } from './teacherSections.ts'

interface TeacherImportOutcome {
  created: number
  /** Why the other rows were left out, one line each. */
  issues: string[]
}

/** "class_teacher" only means that the teacher has a homeroom, so it gets the default scope. */
function importScopeToTeachingScope(scope: string): TeachingScope {
  const word = scopeWord(scope)
  if (word === 'activity_coordinator') return word
  return word === 'dual_role' || word === 'both' ? 'dual_role' : 'subject_teacher'
}

function importedTeacher(row: TeacherImportRow, instituteId: Uuid, catalogue: ClassCatalogue): CreateTeacherInput {
  const homerooms = splitImportList(row.classTeacherSections)
  return {
    instituteId,
    displayName: row.displayName,
    department: row.department.trim() || 'General',
    teachingScope: importScopeToTeachingScope(row.teachingScope),
    portalAccessLevel: 'faculty_grading',
    status: 'active',
    phone: row.phone,
    email: row.email,
    employeeId: row.employeeId,
    qualification: row.qualification,
    dateOfBirth: row.dateOfBirth,
    joinedOn: row.joinedOn,
    subjects: splitImportList(row.subjects),
    assignedSectionLabels: splitImportList(row.assignedSections),
    classTeacherSectionIds: matchHomeroomSectionIds(homerooms, sectionsInUse(catalogue), catalogue.classes),
  }
}

async function readCatalogue(instituteId: Uuid, client: ApiClient): Promise<ClassCatalogue> {
  const [catalogue, years] = await Promise.all([
    listClassesAndSections({ instituteId }, client),
    listAcademicYears({ instituteId }, client),
  ])
  return { ...catalogue, activeAcademicYearId: yearOfTeachers(mapAcademicYears(years), catalogue.sections)?.id ?? null }
}

/** Creates the teachers one by one, so that a phone number repeated in a later row is noticed. */
export async function importTeachers(
  rows: readonly TeacherImportRow[],
  instituteId: Uuid,
  phonesInUse: readonly string[],
  onProgress: (rowsDone: number) => void = () => {},
  client = patientApiClient(),
): Promise<TeacherImportOutcome> {
  const catalogue = await readCatalogue(instituteId, client)
  const known = new Set(phonesInUse.map(lastTenDigits))
  const issues: string[] = []
  for (const [index, row] of rows.entries()) {
    onProgress(index)
    const phone = lastTenDigits(row.phone)
    const leaveOut = (reason: string) => issues.push(`${row.displayName}: ${reason} (row ${row.rowNumber})`)
    if (known.has(phone)) {
      leaveOut('phone already exists')
      continue
    }
    try {
      await createTeacher(importedTeacher(row, instituteId, catalogue), client)
      known.add(phone)
    } catch (error) {
      leaveOut(formatApiErrorMessage(error, 'create failed'))
    }
  }
  return { created: rows.length - issues.length, issues }
}

export function importSummary({ created, issues }: TeacherImportOutcome): string {
  const failed = issues.length > 0 ? ` · ${issues.length} failed` : ''
  return withIssues(`${counted(created, 'teacher')} created${failed}`, issues)
}
