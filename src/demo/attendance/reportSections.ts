import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { stripClassLabelPrefix } from '../../data/classes/classNames.ts'
import { buildSectionKey, type StudentKey, studentKeyForRecord } from '../../data/classes/sectionKeys.ts'
import { loadStudentDirectory } from '../../data/device/studentDirectory.ts'
import { loadClassDirectory } from '../directories/classDirectory.ts'

export interface AttendanceReportSection {
  /** "10::A" */
  sectionKey: string
  classLabel: string
  section: string
  /** "10-A" */
  displayLabel?: string
  studentIds: readonly StudentKey[]
  studentNames?: ReadonlyMap<StudentKey, string>
}

export const sectionLabel = ({ displayLabel, classLabel, section }: AttendanceReportSection) =>
  displayLabel ?? `Grade ${classLabel}-${section}`

/** "Grade 10-a" becomes "10::A". */
function placeOfGrade(grade: string) {
  const [, classText = '', section = ''] = /^(?:grade\s+)?(.*)-([a-z\d]+)$/i.exec(grade.trim()) ?? []
  return buildSectionKey(classText, section)
}

/** Sections stored on this device, with their students. Sections without students are left out. */
export function listDirectoryReportSections(): AttendanceReportSection[] {
  const students = loadStudentDirectory().toSorted((a, b) => inNumericOrder(a.rollNo, b.rollNo))
  return loadClassDirectory().flatMap(({ timetableGrade, name, section: letter }) => {
    const classLabel = stripClassLabelPrefix(timetableGrade || name)
    const section = letter.trim().toUpperCase()
    const sectionKey = buildSectionKey(classLabel, section)
    const own = students.filter(({ grade }) => placeOfGrade(grade) === sectionKey)
    if (own.length === 0) return []
    const names = own.map(
      (student) => [studentKeyForRecord({ ...student, classLabel, section }), student.name] as const,
    )
    return {
      sectionKey,
      classLabel,
      section,
      displayLabel: `${classLabel}-${section}`,
      studentIds: names.map(([key]) => key),
      studentNames: new Map(names),
    }
  })
}
