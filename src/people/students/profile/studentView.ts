import { isUuid } from '../../../core/api/ids.ts'
import type { InstituteContextState } from '../../../core/institute/loadContext.ts'
import { recordViewOfQuery } from '../../../core/listState.ts'
import type { QueryOutcome } from '../../../core/query/result.ts'
import type { StudentResult } from '../../../data/students.ts'

/** What the page of a student shows. An address that names no student is never asked for, so it is refused here. */
export function resolveStudentsDetailView(
  studentId: string,
  institute: InstituteContextState,
  query: QueryOutcome<StudentResult> & { isEnabled: boolean },
) {
  const view = recordViewOfQuery(institute, query)
  if (view.status === 'empty' && !isUuid(studentId)) {
    return { status: 'error' as const, errorMessage: 'Student id must be a valid UUID.', student: null }
  }
  return { ...view, student: 'student' in view ? view.student : null }
}
