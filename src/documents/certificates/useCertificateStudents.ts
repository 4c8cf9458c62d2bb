import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { loadStudentDirectory } from '../../data/device/studentDirectory.ts'
import { useStudentsListQuery } from '../../data/students.ts'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import type { CertificateStudent } from './fieldRows.ts'

/** The students whom this device keeps for itself, or else those of the service. */
export function useCertificateStudents(instituteId: Uuid): ListRows<CertificateStudent> {
  const [local] = useState<CertificateStudent[]>(loadStudentDirectory)
  const isLocal = local.length > 0
  // A name that a colleague has just put right must not go wrong into a certificate.
  const fresh = { staleTime: BUSY_FRESH_MS }
  const known = useListRows<CertificateStudent>(useStudentsListQuery(instituteId, {}, !isLocal, fresh))
  return useMemo(() => (isLocal ? { ...known, status: 'ready', items: local } : known), [known, isLocal, local])
}
