import { searchFor } from '../../core/format/searchText.ts'
import type { ParentFilters, ParentListItem } from '../../data/parents.ts'

/** The page's filters as its address names them, each with the value that filters nothing. */
export const PARENT_FILTERS = { q: '', status: 'all' }
export type ParentPageFilters = typeof PARENT_FILTERS

export const PARENT_STATUS_OPTIONS = [
  { value: 'all', label: 'All' },
  { value: 'active', label: 'Active' },
  { value: 'pending', label: 'Pending' },
  { value: 'hold', label: 'Hold' },
  { value: 'suspended', label: 'Suspended' },
]

/** What each status asks of the service. An active parent may sign in and has been invited. */
const STATUS_FILTERS: Record<string, Pick<ParentFilters, 'accessStatus' | 'inviteStatus'>> = {
  active: { accessStatus: 'active', inviteStatus: 'active' },
  pending: { inviteStatus: 'pending' },
  hold: { accessStatus: 'hold' },
  suspended: { accessStatus: 'suspended' },
}

/** What the service is asked for. */
export const requestedParents = ({ q, status }: ParentPageFilters): ParentFilters => ({
  q: q.trim() || undefined,
  ...STATUS_FILTERS[status],
})

export const isFiltered = (filters: ParentPageFilters) => Object.values(requestedParents(filters)).some(Boolean)

/** Filters the rows at hand, so that the list answers at once while the service is still searching. */
export function visibleParents(parents: ParentListItem[], { q, status }: ParentPageFilters): ParentListItem[] {
  const { accessStatus, inviteStatus } = STATUS_FILTERS[status] ?? {}
  const isFound = searchFor(q)
  return parents.filter(
    (parent) =>
      (!accessStatus || parent.accessStatus === accessStatus) &&
      (!inviteStatus || parent.inviteStatus === inviteStatus) &&
      isFound([parent.name, parent.email, parent.phone, parent.identityLabel]),
  )
}
