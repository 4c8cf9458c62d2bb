import type { Uuid } from '../core/api/wireTypes.ts'
import type { EnrollmentListItem } from './enrollments.ts'
import { feeClassKey } from './feeClassLabels.ts'
import { compareClassLabels } from './feeClassOrder.ts'
import type { StudentListItem } from './students.ts'

/** Stands for a class, section or roll number that a student does not have. */
export const NONE = '—'

/** A student as the fee desk lists them: by class and section. */
export interface FeeStudentRow {
  id: Uuid
  name: string
  /** As in `classDefaults` of the snapshot. */
  classKey: string
  section: string
  rollNo: string
  admissionNumber: string | null
}

export const toFeeStudentRows = (students: StudentListItem[]): FeeStudentRow[] =>
  students.map(({ id, name, classLabel, sectionLabel, rollNo, admissionNumber }) => ({
    id,
    name,
    classKey: feeClassKey(classLabel) || NONE,
    section: sectionLabel ?? NONE,
    rollNo: rollNo ?? NONE,
    admissionNumber,
  }))

/** The students in the classes that they were enrolled in. A year without enrollments leaves them where they are. */
export function inClassesOf(enrollments: EnrollmentListItem[], students: StudentListItem[]): StudentListItem[] {
  if (enrollments.length === 0) return students
  const places = new Map(enrollments.map((enrollment) => [enrollment.studentId, enrollment]))
  return students.map((student) => {
    const { classLabel = null, sectionLabel = null, rollNo = null } = places.get(student.id) ?? {}
    return { ...student, classLabel, sectionLabel, rollNo }
  })
}

export const listFeeStudentClassKeys = (rows: FeeStudentRow[]) =>
  [...new Set(rows.map(({ classKey }) => classKey))].sort(compareClassLabels)

export const listFeeStudentSections = (rows: FeeStudentRow[], classKey: string) =>
  [...new Set(rows.filter((row) => row.classKey === classKey).map(({ section }) => section))].sort()

export const listFeeStudentsInSection = (rows: FeeStudentRow[], classKey: string, section: string) =>
  rows.filter((row) => row.classKey === classKey && row.section === section)
