/*
 * Defines how each membership status is worded and coloured, and derives the choices for select
 * fields from the same table.
 */
import type { MembershipStatus } from '../../data/administration/memberships.ts'
import type { StatusBadges } from '../../shell/kit/StatusBadge.tsx'

export const MEMBERSHIP_BADGES: StatusBadges<MembershipStatus> = {
  active: { label: 'Active', tone: 'success' },
  invited: { label: 'Invited', tone: 'warning' },
  suspended: { label: 'Suspended', tone: 'danger' },
  ended: { label: 'Ended', tone: 'neutral' },
}

/**
 * Keeps the order of the table above, so "Active" comes first.
 */
export const STATUS_OPTIONS = Object.entries(MEMBERSHIP_BADGES).map(([value, { label }]) => ({ value, label }))
