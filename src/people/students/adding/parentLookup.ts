import { useQuery } from '@tanstack/react-query'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { lastTenDigits } from '../../../core/format/phone.ts'
import { adminQueryKeys } from '../../../core/query/keys.ts'
import { getParent, listAllParents, type ParentDto } from '../../../data/people/parents.ts'
import { getStudent } from '../../../data/people/students.ts'

const TYPING_PAUSE_MS = 280

/** The institute's parents with this phone number, requested after ten digits and a pause in typing. */
export function useParentsByPhone(instituteId: Uuid, phone: string) {
  return useQuery({
    // Under the `parents` key, so that saving a student refreshes it and a new parent is found for the next sibling.
    queryKey: adminQueryKeys.parents(instituteId, 'phone', phone),
    queryFn: async ({ signal }) => {
      await new Promise((resolve) => setTimeout(resolve, TYPING_PAUSE_MS))
      signal.throwIfAborted()
      const parents = await listAllParents({ instituteId, q: phone })
      // The service also finds the digits in other fields.
      return parents.filter((parent) => lastTenDigits(parent.phone) === phone)
    },
    enabled: phone.length === 10,
    staleTime: 0,
    // Do not keep results for numbers typed earlier.
    gcTime: 0,
  })
}

export const writtenAddress = (record: { address: string | null }) => record.address?.trim().replace(/^—$/, '') ?? ''

/** The parent's address, else that of a child, who usually lives there too; "" when neither is known. */
export async function resolveParentAddress(listed: ParentDto): Promise<string> {
  if (writtenAddress(listed)) return writtenAddress(listed)
  const parent = await getParent(listed.id).catch(() => listed)
  if (writtenAddress(parent)) return writtenAddress(parent)
  const link = parent.links.find(({ status }) => status === 'active') ?? parent.links[0]
  return link ? getStudent(link.studentId).then(writtenAddress, () => '') : ''
}
