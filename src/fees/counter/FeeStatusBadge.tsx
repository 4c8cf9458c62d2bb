import type { FeeStatus } from '../../data/fees/feeDues.ts'
import { StatusBadge } from '../../shell/kit/StatusBadge.tsx'
import { FEE_STATUS_BADGES } from './counterWords.ts'

export const FeeStatusBadge = ({ status }: { status: FeeStatus }) => (
  <StatusBadge badges={FEE_STATUS_BADGES} status={status} />
)
