import type { Uuid } from '../../core/api/wireTypes.ts'
import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { type EnrollmentDto, useEnrollmentsListQuery } from '../../data/academics/enrollments.ts'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import type { ScoreRow } from './scoreEntry.ts'

const blankRows = (enrollments: EnrollmentDto[]): ScoreRow[] =>
  enrollments
    .map(({ id, rollNo, studentName }) => ({
      enrollmentId: id,
      rollNo: rollNo || '—',
      name: studentName || 'Student',
      marks: null,
      internalMarks: null,
      externalMarks: null,
    }))
    .sort((a, b) => inNumericOrder(a.rollNo, b.rollNo) || a.name.localeCompare(b.name))

/**
 * One empty row per active student. While another section is loading, the old rows are hidden, so that no scores are
 * entered for the wrong students.
 */
export function useSectionRoster(instituteId: Uuid, sectionId: string): ListRows<ScoreRow> {
  const query = useEnrollmentsListQuery(instituteId, { sectionId, status: 'active' }, sectionId !== '')
  const roster = useListRows(query, blankRows)
  return roster.isChanging ? { ...roster, status: 'loading', items: [], isChanging: false } : roster
}
