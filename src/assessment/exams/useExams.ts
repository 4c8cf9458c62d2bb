import type { Uuid } from '../../core/api/wireTypes.ts'
import { type ExamTimetable, useExamsListQuery } from '../../data/exams.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

const NO_TIMETABLES: ExamTimetable[] = []

/** The exams, and the timetables of those that have papers. Both come with one answer. */
export function useExams(instituteId: Uuid | null) {
  const query = useExamsListQuery(instituteId)
  const exams = useListRows(query)
  return { exams, timetables: (exams.rowsValid && query.data?.timetables) || NO_TIMETABLES }
}
