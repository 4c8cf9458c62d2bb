import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import { adminQueryKeys } from '../../../core/query/keys.ts'
import { listAllParents } from '../../../data/people/parents.ts'

/** The names of the institute's parents by phone number. Undefined until they have loaded. */
export function useParentNames(instituteId: Uuid, enabled: boolean): ReadonlyMap<string, string> | undefined {
  const { data } = useQuery({
    queryKey: adminQueryKeys.parents(instituteId, 'all'),
    queryFn: () => listAllParents({ instituteId }),
    enabled,
    staleTime: 0,
    gcTime: 0,
  })
  return useMemo(() => data && new Map(data.map(({ phone, name }) => [lastTenDigits(phone ?? ''), name])), [data])
}
