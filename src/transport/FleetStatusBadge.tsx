import type { FleetStatus } from '../data/transport/transportVehicles.ts'
import { Badge, type BadgeTone } from '../shell/kit/Badge.tsx'

const TONES: Partial<Record<FleetStatus, BadgeTone>> = { active: 'success', maintenance: 'warning' }

/** The status of a bus or a driver. The service uses the same values for both. */
export const FleetStatusBadge = ({ status }: { status: FleetStatus }) => (
  <Badge tone={TONES[status]}>{status || '—'}</Badge>
)
