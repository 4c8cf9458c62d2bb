import { isOpenToRole } from '../../core/access/permissions.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { searchFor } from '../../core/format/searchText.ts'
import type { SubjectDto } from '../../data/academics/subjects.ts'
import { isInBucket, type MarksBucket, type MarksEntryItem, type MarksSearch } from '../../data/assessment/marks.ts'
import { byId, distinctBy } from '../../data/byId.ts'
import type { ClassRecords } from '../../data/classes/classes.ts'
import { inClassOrder } from '../../data/classes/classNames.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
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
 * All values to filter by. Needed if only some sheets are loaded, because these may not include every teacher, class
 * and so on.
 */
export type KnownChoices = Record<'teacher' | 'subject' | 'class' | 'section' | 'exam', readonly Option[]>

/**
 * The ids of the subjects and sections with the chosen names, because the service filters by id. A name can have
 * several: each academic year has its own sections, the newest first.
 */
export function chosenIds(
  filters: Pick<MarksFilters, 'subject' | 'class' | 'section'>,
  subjects: readonly SubjectDto[],
  { classes, sections }: ClassRecords,
): Pick<MarksSearch, 'subjectIds' | 'sectionIds'> {
  const isChosen = (filter: string, label: string) => filter === 'all' || filter === label
  const classesById = byId(classes)
  const subjectIds = subjects.filter((subject) => nameOrCode(subject) === filters.subject).map(({ id }) => id)
  const sectionIds = sections
    .filter(
      (section) =>
        isChosen(filters.section, codeOrName(section)) &&
        isChosen(filters.class, nameOrCode(classesById.get(section.classId))),
    )
    .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1))
    .map(({ id }) => id)
  return {
    ...(subjectIds.length > 0 && { subjectIds }),
    ...((filters.class !== 'all' || filters.section !== 'all') && sectionIds.length > 0 && { sectionIds }),
  }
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
  const choices = known ?? {
    teacher: sheets.map(({ teacherId, teacherName }) => ({ value: teacherId, label: teacherName })),
    subject: labels('subject'),
    class: labels('classGrade'),
    section: labels('section'),
    exam: sheets.map(({ examId, examName }) => ({ value: examId, label: examName })),
  }

  return [
    group('teacher', 'Teacher', 'All teachers', choices.teacher),
    group('subject', 'Subject', 'All subjects', choices.subject),
    group('class', 'Class', 'All classes', choices.class),
    group('section', 'Section', 'All sections', choices.section),
    // Without their names, exams cannot be told apart in a menu.
    ...(isOpenToRole('/exams') ? [group('exam', 'Exam', 'All exams', choices.exam)] : []),
  ]
}
