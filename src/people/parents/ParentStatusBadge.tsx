/*
 * Picks one badge for a guardian, with barred access taking precedence over a pending invitation.
 */
import type { ParentListItem } from '../../data/parents.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { BARRED_BADGES } from '../portalAccess.tsx'

export function ParentStatusBadge({ parent }: { parent: Pick<ParentListItem, 'accessStatus' | 'inviteStatus'> }) {
  // Counts just when BARRED_BADGES has no entry for the access status, since ?? returns an
  // existing badge first.
  const isInvited = parent.inviteStatus === 'pending'
  return (
    BARRED_BADGES[parent.accessStatus] ??
    (isInvited ? <Badge tone="warning">Pending invite</Badge> : <Badge tone="success">Active</Badge>)
  )
}
