import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { admissionDocumentCountLabel, admissionDocumentsQuery } from '../../data/admissions.ts'

/** Rows that a quick scroll only passes ask for nothing. */
const PASSING_MS = 200

/** "2/3": how many documents of an applicant are verified. There is one request for each, so only rows in view ask. */
export function DocumentCount({ applicationId }: { applicationId: Uuid }) {
  const { activeInstituteId } = useInstituteContext()
  const [stays, setStays] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setStays(true), PASSING_MS)
    return () => clearTimeout(timer)
  }, [])
  const documents = useAdminQuery({
    ...admissionDocumentsQuery(activeInstituteId, applicationId, stays),
    staleTime: BUSY_FRESH_MS,
  })
  if (documents.data) return admissionDocumentCountLabel(documents.data.items)
  return documents.isError ? '—/—' : '…'
}
