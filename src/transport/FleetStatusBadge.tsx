import type { FleetStatus } from '../data/transport/transportVehicles.ts'
import { Badge, type BadgeTone } from '../shell/kit/Badge.tsx'

const TONES: Partial<Record<FleetStatus, BadgeTone>> = { active: 'success', maintenance: 'warning' }

export const FleetStatusBadge = ({ status, label = status }: { status: FleetStatus; label?: string }) => (
  <Badge tone={TONES[status]}>{label}</Badge>
)

/** The service keeps both in the same words, but people are on leave. */
export const DriverStatusBadge = ({ status }: { status: FleetStatus }) => (
  <FleetStatusBadge status={status} label={status === 'maintenance' ? 'on leave' : status} />
)
