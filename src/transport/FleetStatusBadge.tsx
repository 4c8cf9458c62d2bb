import type { FleetStatus } from '../data/transport/transportVehicles.ts'
import { Badge, type BadgeTone } from '../shell/kit/Badge.tsx'

const TONES: Partial<Record<FleetStatus, BadgeTone>> = { active: 'success', maintenance: 'warning' }

/** Of a bus or a driver: the service keeps both in the same words. */
export const FleetStatusBadge = ({ status }: { status: FleetStatus }) => (
  <Badge tone={TONES[status]}>{status || '—'}</Badge>
)
