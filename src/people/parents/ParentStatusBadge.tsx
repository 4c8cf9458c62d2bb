import type { ParentListItem } from '../../data/parents.ts'
import { Badge } from '../../shell/kit/Badge.tsx'

/** A parent who may not use the portal is marked as that first. */
export function ParentStatusBadge({ parent }: { parent: Pick<ParentListItem, 'accessStatus' | 'inviteStatus'> }) {
  if (parent.accessStatus === 'hold') return <Badge tone="warning">Hold</Badge>
  if (parent.accessStatus === 'suspended') return <Badge tone="danger">Suspended</Badge>
  if (parent.inviteStatus === 'pending') return <Badge tone="warning">Pending invite</Badge>
  return <Badge tone="success">Active</Badge>
}
