import type { InstituteContextState } from '../../core/institute/loadContext.ts'
import { recordViewOfQuery } from '../../core/listState.ts'
import type { QueryOutcome } from '../../core/query/result.ts'
import type { ParentResult } from '../../data/parents.ts'

/** What the page of a parent shows. */
export function resolveParentDetailView(institute: InstituteContextState, query: QueryOutcome<ParentResult>) {
  const view = recordViewOfQuery(institute, { ...query, isEnabled: true })
  return { ...view, parent: 'parent' in view ? view.parent : null }
}
