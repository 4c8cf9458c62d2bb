import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { admissionDocumentCountLabel, admissionDocumentsQuery } from '../../data/admissions/admissions.ts'

/** Rows that are visible for less than this time do not request their count, so that fast scrolling stays cheap. */
const PASSING_MS = 200

/**
 * "2/3": verified documents of an applicant. Each applicant needs a request, so a row loads its count once when it
 * becomes visible, and not again after decisions on other applicants.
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
