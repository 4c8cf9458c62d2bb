import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { loadStudentDirectory } from '../../data/device/studentDirectory.ts'
import { useStudentsListQuery } from '../../data/people/students.ts'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import type { CertificateStudent } from './fieldRows.ts'

/** Students stored on this device or, if there are none, those of the service. */
export function useCertificateStudents(instituteId: Uuid): ListRows<CertificateStudent> {
  const [local] = useState<CertificateStudent[]>(loadStudentDirectory)
  const isLocal = local.length > 0
  // Refetch unless the data is very recent, so that certificates include a colleague's latest corrections.
  const fresh = { staleTime: BUSY_FRESH_MS }
  const known = useListRows<CertificateStudent>(useStudentsListQuery(instituteId, {}, !isLocal, fresh))
  return useMemo(() => (isLocal ? { ...known, status: 'ready', items: local } : known), [known, isLocal, local])
}
