import { useCallback } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type AdmissionListItem, useAdmissionsListQuery, useDocumentCounts } from '../../data/admissions/admissions.ts'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import { type ApplicationFilters, filterApplications, isDocumentCount } from './applicationFilters.ts'

/** All applications, and those that pass the filters. */
export function useFoundApplications(instituteId: Uuid | null, { q, stage, class: grade }: ApplicationFilters) {
  const query = useAdmissionsListQuery(instituteId)
  const all = query.data?.items
  const isByDocuments = isDocumentCount(q)
  const { data: documentCounts, error, refetch } = useDocumentCounts(instituteId, all, isByDocuments)
  const shown = useCallback(
    (rows: AdmissionListItem[]) => filterApplications(rows, { q, stage, class: grade }, documentCounts),
    [q, stage, grade, documentCounts],
  )
  const found = useListRows(query, shown)
  if (!isByDocuments || documentCounts || !all?.length) return { all, found }
  // A search by document count has no result until all counts are loaded.
  const status = error ? 'error' : 'loading'
  const unknown: ListRows<AdmissionListItem> = {
    ...found,
    status,
    errorMessage: error?.message ?? null,
    countText: '…',
    refetch,
  }
  return { all, found: unknown }
}
