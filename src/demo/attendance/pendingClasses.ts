import type { DateKey } from '../../core/format/dates.ts'
import { distinctBy, groupBy } from '../../data/byId.ts'
import { findFacultyMember } from '../directories/subjectDirectory.ts'
import { isSubmitted, listSectionRegisters } from './localRegisters.ts'

export interface TeacherClass {
  classId: string
  sectionKey: string
  /** "10-B Mathematics" */
  classLabel: string
  teacherId: string
  teacherName: string
  studentCount: number
}

const teacherClass = (row: Omit<TeacherClass, 'teacherName'>): TeacherClass => ({
  ...row,
  teacherName: findFacultyMember(row.teacherId)?.name ?? row.teacherId,
})

const teacherClasses = () => [
  teacherClass({
    classId: 'cls-10b-math',
    sectionKey: '10::B',
    classLabel: '10-B Mathematics',
    teacherId: 'T-001',
    studentCount: 32,
  }),
  teacherClass({
    classId: 'cls-9a-math',
    sectionKey: '9::A',
    classLabel: '9-A Mathematics',
    teacherId: 'T-001',
    studentCount: 28,
  }),
  teacherClass({
    classId: 'cls-11a-eng',
    sectionKey: '11::A',
    classLabel: '11-A English',
    teacherId: 'T-004',
    studentCount: 36,
  }),
]

/** Classes without a submitted register on that day. */
export const listPendingClasses = (today: DateKey) =>
  teacherClasses().filter(
    ({ sectionKey }) =>
      !listSectionRegisters(sectionKey).some((register) => register.date === today && isSubmitted(register)),
  )

export interface PendingTeacher {
  teacherId: string
  teacherName: string
  pendingCount: number
  classLabels: string[]
}

/** Teachers with the most pending classes first. */
export function groupByTeacher(pending: readonly TeacherClass[]): PendingTeacher[] {
  return [...groupBy(pending, ({ teacherId }) => teacherId)]
    .map(([teacherId, own]) => ({
      teacherId,
      teacherName: own[0]!.teacherName,
      pendingCount: own.length,
      classLabels: distinctBy(own, ({ classLabel }) => classLabel).map(({ classLabel }) => classLabel),
    }))
    .sort((a, b) => b.pendingCount - a.pendingCount)
}
