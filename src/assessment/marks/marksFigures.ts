import type { Uuid } from '../../core/api/wireTypes.ts'
import { isInBucket, type MarksEntryItem } from '../../data/assessment/marks.ts'
import { distinctBy, groupBy } from '../../data/byId.ts'

type Sheets = readonly MarksEntryItem[]

export function summarizeMarksEntries(sheets: Sheets) {
  const distinct = (keyOf: (sheet: MarksEntryItem) => string) => distinctBy(sheets, keyOf).length
  return {
    classes: distinct(({ classGrade }) => classGrade),
    sections: distinct(({ classGrade, section }) => `${classGrade} ${section}`),
    subjects: distinct(({ subject }) => subject),
    teachers: distinct(({ teacherId }) => teacherId ?? ''),
  }
}

export interface PendingMarksTeacher {
  teacherId: Uuid
  teacherName: string
  pendingCount: number
}

/** Teachers who still have sheets to submit, those with the most sheets first. */
export function listPendingMarksTeachers(sheets: Sheets): PendingMarksTeacher[] {
  const waiting = sheets.filter((sheet) => isInBucket('waiting', sheet))
  return [...groupBy(waiting, ({ teacherId }) => teacherId ?? '')]
    .filter(([teacherId]) => teacherId)
    .map(([teacherId, own]) => ({ teacherId, teacherName: own[0]!.teacherName, pendingCount: own.length }))
    .sort((a, b) => b.pendingCount - a.pendingCount || a.teacherName.localeCompare(b.teacherName))
}

export const marksPercent = (marks: number | null, maxMarks: number) =>
  marks === null || !maxMarks ? null : Math.round((marks / maxMarks) * 100)

/** The average of the students who have marks; null if none has. */
export function averageMarksPercent({ students, maxMarks }: Pick<MarksEntryItem, 'students' | 'maxMarks'>) {
  const marks = students.flatMap((student) => student.marks ?? [])
  if (marks.length === 0) return null
  return marksPercent(marks.reduce((sum, own) => sum + own, 0) / marks.length, maxMarks)
}

export const percentText = (percent: number | null) => (percent === null ? '—' : `${percent}%`)
