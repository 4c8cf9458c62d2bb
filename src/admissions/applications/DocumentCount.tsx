import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { admissionDocumentCountLabel, admissionDocumentsQuery } from '../../data/admissions.ts'

/** Rows that a quick scroll only passes ask for nothing. */
const PASSING_MS = 200

/**
 * "2/3": how many documents of an applicant are verified. Each applicant takes a request, so a row asks once when it
 * comes into view, and not again after every decision on another one.
 */
export function DocumentCount({ applicationId }: { applicationId: Uuid }) {
  const { activeInstituteId } = useInstituteContext()
  const [isAsking, setIsAsking] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsAsking(true), PASSING_MS)
    return () => clearTimeout(timer)
  }, [])
  const { data, isFetching, isError } = useAdminQuery({
    ...admissionDocumentsQuery(activeInstituteId, applicationId, isAsking),
    staleTime: BUSY_FRESH_MS,
  })
  if (isAsking && data && !isFetching) setIsAsking(false)
  if (data) return admissionDocumentCountLabel(data.items)
  return isError ? '—/—' : '…'
}
