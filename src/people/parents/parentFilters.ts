import type { ParentFilters, ParentListItem } from '../../data/parents.ts'

export const PARENT_STATUS_OPTIONS = [
  { value: 'all', label: 'All' },
  { value: 'active', label: 'Active' },
  { value: 'pending', label: 'Pending' },
  { value: 'hold', label: 'Hold' },
  { value: 'suspended', label: 'Suspended' },
]

/** As they stand in the address: anything may be written there. */
export type ParentsListFilters = { q: string; status: string }

/** What each status asks of the service. An active parent may sign in and has been invited. */
const STATUS_FILTERS: Record<string, Pick<ParentFilters, 'accessStatus' | 'inviteStatus'>> = {
  active: { accessStatus: 'active', inviteStatus: 'active' },
  pending: { inviteStatus: 'pending' },
  hold: { accessStatus: 'hold' },
  suspended: { accessStatus: 'suspended' },
}

export const serviceFilters = ({ q, status }: ParentsListFilters): ParentFilters => ({
  q: q.trim() || undefined,
  ...STATUS_FILTERS[status],
})

/** Filters the rows at hand, so that the list answers at once while the service is still searching. */
export function visibleParents(parents: ParentListItem[], { q, status }: ParentsListFilters): ParentListItem[] {
  const { accessStatus, inviteStatus } = STATUS_FILTERS[status] ?? {}
  const sought = q.trim().toLowerCase()
  return parents.filter(
    (parent) =>
      (!accessStatus || parent.accessStatus === accessStatus) &&
      (!inviteStatus || parent.inviteStatus === inviteStatus) &&
      [parent.name, parent.email, parent.phone, parent.identityLabel].some((text) =>
        text.toLowerCase().includes(sought),
      ),
  )
}

/** "P-104 · Mother" */
export function parentSubtitle({ identityLabel, relationship }: ParentListItem): string {
  return [identityLabel.trim(), relationship || 'Guardian'].filter(Boolean).join(' · ')
}
