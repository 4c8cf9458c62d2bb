import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { isInBucket, type MarksBucket, type MarksEntryItem } from '../../data/assessment/marks.ts'
import { distinctBy } from '../../data/byId.ts'
import { inClassOrder } from '../../data/classes/classNames.ts'
import { type FilterGroup, listFilters } from '../../shell/kit/filters/filterGroups.ts'

/** The filters kept in the page's URL. */
export const MARKS_FILTERS = {
  bucket: 'ready',
  teacher: 'all',
  subject: 'all',
  class: 'all',
  section: 'all',
  exam: 'all',
  q: '',
}
export type MarksFilters = Omit<typeof MARKS_FILTERS, 'bucket'> & { bucket: MarksBucket }

export function filterMarksEntries(sheets: readonly MarksEntryItem[], filters: MarksFilters): MarksEntryItem[] {
  const isSought = searchFor(filters.q)
  const fits = (filter: string, value: string | null) => filter === 'all' || filter === value
  return sheets
    .filter(
      (sheet) =>
        isInBucket(filters.bucket, sheet) &&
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
        inClassOrder(`${a.classGrade} ${a.section}`, `${b.classGrade} ${b.section}`),
    )
}

interface Option {
  value: string | null
  label: string
}

/**
 * All teachers and exams to filter by. Needed if only some sheets are loaded, because these may not include every
 * teacher and exam.
 */
interface KnownChoices {
  teachers: readonly Option[]
  exams: readonly Option[]
}

/** Filter choices taken from the loaded sheets, unless `known` has them. */
export function marksFilterGroups(
  sheets: readonly MarksEntryItem[],
  filters: MarksFilters,
  setFilters: (changes: Partial<MarksFilters>) => void,
  known?: KnownChoices,
): FilterGroup[] {
  const list = listFilters(filters, setFilters)
  function group(id: keyof MarksFilters, label: string, all: string, choices: readonly Option[]) {
    const options = distinctBy(choices, ({ value }) => value ?? '')
      .flatMap(({ value, label: text }) => (value ? [{ value, label: text }] : []))
      .sort((a, b) => (id === 'class' ? inClassOrder : inNumericOrder)(a.label, b.label))
    return list(id, label, all, options)
  }
  const labels = (name: 'subject' | 'classGrade' | 'section') =>
    sheets.map(({ [name]: label }) => ({ value: label, label }))
  const teachers = sheets.map(({ teacherId, teacherName }) => ({ value: teacherId, label: teacherName }))
  const exams = sheets.map(({ examId, examName }) => ({ value: examId, label: examName }))

  return [
    group('teacher', 'Teacher', 'All teachers', known?.teachers ?? teachers),
    group('subject', 'Subject', 'All subjects', labels('subject')),
    group('class', 'Class', 'All classes', labels('classGrade')),
    group('section', 'Section', 'All sections', labels('section')),
    group('exam', 'Exam', 'All exams', known?.exams ?? exams),
  ]
}
