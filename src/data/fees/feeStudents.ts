import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearStatus } from '../academics/academicYears.ts'
import { type EnrollmentListItem, hasLeftEarly } from '../academics/enrollments.ts'
import { inClassOrder } from '../classes/classNames.ts'
import type { StudentListItem } from '../people/students.ts'
import { feeClassKey } from './feeClassLabels.ts'

/** Placeholder for a class, section or roll number that a student does not have. */
export const NONE = '—'

/** A student as the fee desk lists them: by class and section. */
export interface FeeStudentRow {
  id: Uuid
  name: string
  /** The key of the class in the snapshot's `classDefaults`. */
  classKey: string
  section: string
  rollNo: string
  admissionNumber: string | null
  /** Left during the year. Unpaid fees are still due. */
  hasLeft: boolean
}

interface PlacedStudent extends StudentListItem {
  hasLeft?: boolean
}

export const toFeeStudentRows = (students: PlacedStudent[]): FeeStudentRow[] =>
  students.map(({ id, name, classLabel, sectionLabel, rollNo, admissionNumber, hasLeft = false }) => ({
    id,
    name,
    classKey: feeClassKey(classLabel) || NONE,
    section: sectionLabel || NONE,
    rollNo: rollNo || NONE,
    admissionNumber,
    hasLeft,
  }))

/**
 * Returns one enrollment for each student, by student id. A student who left and came back has several enrollments in
 * one year: the active one counts, else the newest.
 */
const lastPlaces = (enrollments: EnrollmentListItem[]) =>
  new Map(
    enrollments
      .toSorted(
        (a, b) =>
          Number(a.status === 'active') - Number(b.status === 'active') || a.enrolledOn.localeCompare(b.enrolledOn),
      )
      .map((enrollment) => [enrollment.studentId, enrollment]),
  )

/**
 * Gives students the classes that they had in a year. Their records only have today's class, and none if they have just
 * been promoted or have left. Without enrollments in the year, students keep the class of their record.
 */
export function inClassesOf(
  { status }: { status: AcademicYearStatus },
  enrollments: EnrollmentListItem[],
  students: StudentListItem[],
): PlacedStudent[] {
  if (enrollments.length === 0) return students
  const places = lastPlaces(enrollments)
  return students.map((student) => {
    if (status === 'active' && student.classLabel) return student
    const place = places.get(student.id)
    const { classLabel = null, sectionLabel = null, rollNo = null } = place ?? {}
    const hasLeft = place !== undefined && hasLeftEarly(place)
    return { ...student, classLabel, sectionLabel, rollNo, hasLeft }
  })
}

export const listFeeStudentClassKeys = (rows: FeeStudentRow[]) =>
  [...new Set(rows.map(({ classKey }) => classKey))].sort(inClassOrder)

export const listFeeStudentSections = (rows: FeeStudentRow[], classKey: string) =>
  [...new Set(rows.filter((row) => row.classKey === classKey).map(({ section }) => section))].sort()

export const listFeeStudentsInSection = (rows: FeeStudentRow[], classKey: string, section: string) =>
  rows.filter((row) => row.classKey === classKey && row.section === section)
