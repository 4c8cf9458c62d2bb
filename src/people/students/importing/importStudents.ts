import type { ApiClient } from '../../../core/api/client.ts'
import { formatApiErrorMessage } from '../../../core/api/error.ts'
import { patientApiClient } from '../../../core/api/unqueued.ts'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import { singleSpaced } from '../../../core/format/searchText.ts'
import { listAcademicYears } from '../../../data/academics/academicYears.ts'
import { listEnrollments } from '../../../data/academics/enrollments.ts'
import { byId } from '../../../data/byId.ts'
import { listClassesAndSections } from '../../../data/classes/classes.ts'
import type { ClassSectionSelection } from '../../../data/classes/classOptions.ts'
import { listAllParents, type ParentDto } from '../../../data/people/parents.ts'
import { type Gender, listStudents, type StudentDto } from '../../../data/people/students.ts'
import { nextRollNumber, rollNoRefusal, type Seat } from '../../enrollments/roster.ts'
import { withIssues } from '../../import/importOutcome.ts'
import { type StudentImportRow, wantsStudentLogin } from '../../import/studentRows.ts'
import { createEnrolledStudent, EnrollmentFailure } from '../enrolledStudent.ts'
import { ensureImportPlacement } from './placement.ts'

interface StudentImportOutcome {
  /** Students that are created and enrolled. */
  created: number
  /** Students who exist from an earlier import, because people upload the whole corrected file again. */
  alreadyThere: number
  /** Why the other rows were left out, one line each. */
  issues: string[]
  /** Whether rows asked for portal logins, which an import does not create. */
  leavesOutLogins: boolean
}

function importGender(text: string): Gender {
  const gender = text.trim().toLowerCase().replace(/\s+/g, '_')
  return gender === 'female' || gender === 'male' || gender === 'prefer_not_to_say' ? gender : 'other'
}

const fullName = ({ firstName, surname }: StudentImportRow) => `${firstName} ${surname}`
const admissionKey = (admissionNumber: string) => `admission:${singleSpaced(admissionNumber).toLowerCase()}`
const nameKey = (firstName: string, surname: string) =>
  `${singleSpaced(firstName)}:${singleSpaced(surname)}`.toLowerCase()
const identityKey = (name: string, parentPhone: string) => `identity:${name}:${lastTenDigits(parentPhone)}`

interface KnownStudent {
  id: Uuid
  /** As formatted by `nameKey`. */
  name: string
}

const toKnownStudent = ({ id, firstName, surname }: StudentDto): KnownStudent => ({
  id,
  name: nameKey(firstName ?? '', surname ?? ''),
})

/** Existing students by admission number, and by name with the parent's phone number. */
function findKnownStudents(students: readonly StudentDto[], parents: readonly ParentDto[]): Map<string, KnownStudent> {
  const known = new Map<string, KnownStudent>()
  for (const student of students) {
    if (student.admissionNumber?.trim()) known.set(admissionKey(student.admissionNumber), toKnownStudent(student))
  }
  const studentsById = byId(students)
  for (const { phone, links } of parents) {
    for (const { studentId } of links ?? []) {
      const student = studentsById.get(studentId)
      if (!student) continue
      const child = toKnownStudent(student)
      known.set(identityKey(child.name, phone ?? ''), child)
    }
  }
  return known
}

const placeKey = ({ className, section }: StudentImportRow) => `${className.trim()}::${section.trim() || 'A'}`

/** Finds or creates every class and section that the rows name, and lists the students already enrolled. */
async function preparePlaces(rows: readonly StudentImportRow[], instituteId: Uuid, client: ApiClient) {
  const [year] = await listAcademicYears({ instituteId, status: 'active' }, client)
  if (!year) throw new Error('Create an active academic year in Academics before importing students')
  const academicYearId = year.id
  const [catalogue, enrollments] = await Promise.all([
    listClassesAndSections({ instituteId, academicYearId }, client),
    listEnrollments({ instituteId, academicYearId }, client),
  ])

  const places = new Map<string, ClassSectionSelection>()
  for (const row of rows) {
    const key = placeKey(row)
    if (places.has(key)) continue
    const wanted = { className: row.className, sectionName: row.section.trim() || 'A', instituteId, academicYearId }
    // Prepare the places one by one, because a row may need a class that was created for an earlier row.
    places.set(key, await ensureImportPlacement(catalogue, wanted, client))
  }
  return {
    placeOf: (row: StudentImportRow) => places.get(placeKey(row))!,
    seats: enrollments as Seat[],
    placed: new Set(enrollments.map(({ studentId }) => studentId)),
  }
}

const studentOfRow = (row: StudentImportRow, instituteId: Uuid, rollNo: string) => ({
  instituteId,
  firstName: row.firstName,
  surname: row.surname,
  gender: importGender(row.gender),
  address: row.address.trim() || '—',
  dateOfBirth: row.dateOfBirth,
  rollNo,
  admissionNumber: row.admissionNumber.trim() || null,
  parentName: row.parentName,
  parentPhone: lastTenDigits(row.parentPhone),
  emergencyContact: lastTenDigits(row.parentPhone) || null,
})

function describeFailure(error: unknown): string {
  if (!(error instanceof EnrollmentFailure)) return formatApiErrorMessage(error, 'create failed')
  const reason = formatApiErrorMessage(error.cause, 'error')
  if (error.fate === 'unconfirmed') return 'saved, but perhaps not in the class — import the file again to check'
  if (error.fate === 'elsewhere') return 'already in another class — change it in Enrollments'
  return error.fate === 'deleted'
    ? `enrollment failed — student not kept (${reason})`
    : `enrollment and cleanup failed — remove the student manually (${reason})`
}

/** Imports the rows one by one, in the order of the file. A failed row does not stop the others. */
export async function importStudents(
  rows: readonly StudentImportRow[],
  instituteId: Uuid,
  onProgress: (rowsDone: number) => void = () => {},
  client = patientApiClient(),
): Promise<StudentImportOutcome> {
  const [{ placeOf, seats, placed }, students, parents] = await Promise.all([
    preparePlaces(rows, instituteId, client),
    listStudents({ instituteId }, client),
    listAllParents({ instituteId }, client),
  ])
  const known = findKnownStudents(students, parents)
  const added = new Set<string>()
  const bearers = students.map(toKnownStudent)
  // Reserve the roll numbers given in the file, so that rows without a number do not take them.
  const wished = rows
    .filter((row) => row.rollNo.trim())
    .map((row) => ({ sectionId: placeOf(row).sectionId, rollNo: row.rollNo }))
  let alreadyThere = 0

  /** Returns why the row is left out, or null if the student is in the class. */
  async function importRow(row: StudentImportRow): Promise<string | null> {
    const name = nameKey(row.firstName, row.surname)
    const key = row.admissionNumber.trim() ? admissionKey(row.admissionNumber) : identityKey(name, row.parentPhone)

    const namesake = known.get(key)
    if (namesake?.name === name) {
      // An earlier import may have stopped after creating the student, before the enrollment.
      if (!placed.has(namesake.id))
        return 'already a student, but not in a class this year — enroll them in Enrollments'
      alreadyThere += 1
      return null
    }
    // The admission number belongs to another student, or the file contains the row twice.
    if (known.has(key) || added.has(key)) return 'duplicate skipped'

    const place = placeOf(row)
    const { sectionId } = place
    const rollNo = row.rollNo.trim() || nextRollNumber([...seats, ...wished], sectionId)
    const seat: Seat = { id: key, sectionId, rollNo, studentName: fullName(row), status: 'active' }
    const refusal = rollNoRefusal(seats, seat)
    if (refusal) return refusal

    const namesakes = bearers.filter((bearer) => bearer.name === name).map(({ id }) => id)
    const student = { ...studentOfRow(row, instituteId, rollNo), namesakes }
    try {
      const { id } = await createEnrolledStudent(student, place, client)
      bearers.push({ id, name })
      added.add(key)
      seats.push(seat)
      return null
    } catch (error) {
      return describeFailure(error)
    }
  }

  const issues: string[] = []
  for (const [index, row] of rows.entries()) {
    onProgress(index)
    const reason = await importRow(row)
    if (reason) issues.push(`${fullName(row)}: ${reason} (row ${row.rowNumber})`)
  }

  const created = added.size
  return { created, alreadyThere, issues, leavesOutLogins: created > 0 && rows.some(wantsStudentLogin) }
}

export function importSummary({ created, alreadyThere, issues, leavesOutLogins }: StudentImportOutcome): string {
  const parts = [`${created} created`, `${created} enrolled`]
  if (issues.length > 0) parts.push(`${issues.length} failed`)
  if (alreadyThere > 0) parts.push(`${alreadyThere} already there`)
  if (leavesOutLogins) parts.push('student logins were not created')
  return withIssues(parts.join(' · '), issues)
}
