import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { distinctBy } from '../../data/byId.ts'
import type { MarksEntryItem } from '../../data/marks.ts'
import type { FilterGroup } from '../../shell/kit/filters/filterGroups.ts'
import type { MarksFilters } from './marksFigures.ts'

/** Filters by whatever the loaded sheets have. */
export function marksFilterGroups(
  sheets: readonly MarksEntryItem[],
  filters: MarksFilters,
  setFilters: (changes: Partial<MarksFilters>) => void,
): FilterGroup[] {
  function group(
    id: keyof MarksFilters,
    label: string,
    all: string,
    optionOf: (sheet: MarksEntryItem) => { value: string | null; label: string },
  ): FilterGroup {
    const options = distinctBy(sheets.map(optionOf), ({ value }) => value ?? '')
      .flatMap(({ value, label: text }) => (value ? [{ value, label: text }] : []))
      .sort((a, b) => inNumericOrder(a.label, b.label))
    return {
      id,
      label,
      value: filters[id],
      options: [{ value: 'all', label: all }, ...options],
      onChange: (value) => setFilters({ [id]: value }),
    }
  }
  const same = (label: string) => ({ value: label, label })

  return [
    group('teacher', 'Teacher', 'All teachers', ({ teacherId, teacherName }) => ({
      value: teacherId,
      label: teacherName,
    })),
    group('subject', 'Subject', 'All subjects', ({ subject }) => same(subject)),
    group('class', 'Class', 'All classes', ({ classGrade }) => same(classGrade)),
    group('section', 'Section', 'All sections', ({ section }) => same(section)),
    group('exam', 'Exam', 'All exams', ({ examId, examName }) => ({ value: examId, label: examName })),
  ]
}
