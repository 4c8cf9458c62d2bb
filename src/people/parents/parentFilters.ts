import { type ParentFilters, type ParentListItem, passSearch } from '../../data/people/parents.ts'

interface ParentPageFilters {
  q: string
  status: string
}

export const PARENT_STATUS_OPTIONS = [
  { value: 'active', label: 'Active' },
  { value: 'pending', label: 'Pending' },
  { value: 'hold', label: 'Hold' },
  { value: 'suspended', label: 'Suspended' },
]

/** The API filters for each status. "active" requires both portal access and an accepted invitation. */
const STATUS_FILTERS: Record<string, Pick<ParentFilters, 'accessStatus' | 'inviteStatus'>> = {
  active: { accessStatus: 'active', inviteStatus: 'active' },
  pending: { inviteStatus: 'pending' },
  hold: { accessStatus: 'hold' },
  suspended: { accessStatus: 'suspended' },
}

/** The filters as the API expects them. */
export const requestedParents = ({ q, status }: ParentPageFilters): ParentFilters => ({
  q: q.trim() || undefined,
  ...STATUS_FILTERS[status],
})

/** Filters the cached rows, so that the list reacts while the service is still searching. */
export function visibleParents(parents: ParentListItem[], { q, status }: ParentPageFilters): ParentListItem[] {
  const { accessStatus, inviteStatus } = STATUS_FILTERS[status] ?? {}
  const isFound = passSearch(q)
  return parents.filter(
    (parent) =>
      (!accessStatus || parent.accessStatus === accessStatus) &&
      (!inviteStatus || parent.inviteStatus === inviteStatus) &&
      isFound(parent),
  )
}
