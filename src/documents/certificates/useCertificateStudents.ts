import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { loadStudentDirectory } from '../../data/device/studentDirectory.ts'
import { useStudentsListQuery } from '../../data/students.ts'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import type { CertificateStudent } from './fieldRows.ts'

/** The students whom this device keeps for itself, or else those of the service. */
export function useCertificateStudents(instituteId: Uuid): ListRows<CertificateStudent> {
  const [local] = useState<CertificateStudent[]>(loadStudentDirectory)
  const isLocal = local.length > 0
  const known = useListRows<CertificateStudent>(useStudentsListQuery(instituteId, {}, !isLocal))
  return useMemo(() => (isLocal ? { ...known, status: 'ready', items: local } : known), [known, isLocal, local])
}
