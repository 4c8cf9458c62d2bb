import type { Uuid } from '../../core/api/wireTypes.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { distinctBy, groupBy } from '../../data/byId.ts'
import type { MarksEntryItem, MarksStatus } from '../../data/marks.ts'

/** Where a sheet stands on its way from the teacher to the families. */
export type MarksBucket = 'waiting' | 'ready' | 'published'

const BUCKETS: Record<MarksStatus, MarksBucket> = {
  pending: 'waiting',
  returned: 'waiting',
  rejected: 'waiting',
  submitted: 'ready',
  published: 'published',
}

const marksBucketOf = ({ status }: Pick<MarksEntryItem, 'status'>) => BUCKETS[status]

type Sheets = readonly MarksEntryItem[]

export function summarizeMarksEntries(sheets: Sheets) {
  const distinct = (keyOf: (sheet: MarksEntryItem) => string) => distinctBy(sheets, keyOf).length
  const inBucket = (bucket: MarksBucket) => sheets.filter((sheet) => marksBucketOf(sheet) === bucket).length
  return {
    classes: distinct(({ classGrade }) => classGrade),
    sections: distinct(({ classGrade, section }) => `${classGrade} ${section}`),
    subjects: distinct(({ subject }) => subject),
    teachers: distinct(({ teacherId }) => teacherId ?? ''),
    waiting: inBucket('waiting'),
    ready: inBucket('ready'),
    published: inBucket('published'),
  }
}

export interface PendingMarksTeacher {
  teacherId: Uuid
  teacherName: string
  pendingCount: number
}

/** Who still has sheets to submit; who has most of them comes first. */
export function listPendingMarksTeachers(sheets: Sheets): PendingMarksTeacher[] {
  const waiting = sheets.filter((sheet) => marksBucketOf(sheet) === 'waiting')
  return [...groupBy(waiting, ({ teacherId }) => teacherId ?? '')]
    .filter(([teacherId]) => teacherId)
    .map(([teacherId, own]) => ({ teacherId, teacherName: own[0]!.teacherName, pendingCount: own.length }))
    .sort((a, b) => b.pendingCount - a.pendingCount || a.teacherName.localeCompare(b.teacherName))
}

/** What the list keeps in its address. */
export const MARKS_FILTERS = {
  bucket: 'ready',
  teacher: 'all',
  subject: 'all',
  class: 'all',
  section: 'all',
  exam: 'all',
  q: '',
}
export type MarksFilters = typeof MARKS_FILTERS

export function filterMarksEntries(sheets: Sheets, filters: MarksFilters): MarksEntryItem[] {
  const isSought = searchFor(filters.q)
  const fits = (filter: string, value: string | null) => filter === 'all' || filter === value
  return sheets
    .filter(
      (sheet) =>
        marksBucketOf(sheet) === filters.bucket &&
        fits(filters.teacher, sheet.teacherId) &&
        fits(filters.subject, sheet.subject) &&
        fits(filters.class, sheet.classGrade) &&
        fits(filters.section, sheet.section) &&
        fits(filters.exam, sheet.examId) &&
        isSought([sheet.teacherName, sheet.subject, sheet.examName, `${sheet.classGrade}-${sheet.section}`]),
    )
    .sort(
      (a, b) =>
        a.teacherName.localeCompare(b.teacherName) ||
        a.subject.localeCompare(b.subject) ||
        inNumericOrder(`${a.classGrade} ${a.section}`, `${b.classGrade} ${b.section}`),
    )
}

export const marksPercent = (marks: number | null, maxMarks: number) =>
  marks === null || !maxMarks ? null : Math.round((marks / maxMarks) * 100)

/** Of those who have marks; null when nobody has. */
export function averageMarksPercent({ students, maxMarks }: Pick<MarksEntryItem, 'students' | 'maxMarks'>) {
  const marks = students.flatMap((student) => student.marks ?? [])
  if (marks.length === 0) return null
  return marksPercent(marks.reduce((sum, own) => sum + own, 0) / marks.length, maxMarks)
}

export const percentText = (percent: number | null) => (percent === null ? '—' : `${percent}%`)
