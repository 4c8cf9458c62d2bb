import type { FeeStatus } from '../../data/feeDues.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { FEE_STATUS_BADGES } from './counterWords.ts'

export function FeeStatusBadge({ status }: { status: FeeStatus }) {
  const { label, tone } = FEE_STATUS_BADGES[status]
  return <Badge tone={tone}>{label}</Badge>
}
