import type { TransportRouteItem } from '../data/transport/transportRoutes.ts'
import { Badge, type BadgeTone } from '../shell/kit/Badge.tsx'

type ConfigStatus = TransportRouteItem['configStatus']

/** Whether the driver has set up the stops, and whether the office has locked them. */
export const ROUTE_STATUSES: readonly { value: ConfigStatus; label: string; tone: BadgeTone }[] = [
  { value: 'not_configured', label: 'Not Configured', tone: 'neutral' },
  { value: 'configured', label: 'Configured', tone: 'success' },
  { value: 'locked', label: 'Locked', tone: 'warning' },
]

export function RouteStatusBadge({ status }: { status: ConfigStatus }) {
  const known = ROUTE_STATUSES.find(({ value }) => value === status)
  return <Badge tone={known?.tone}>{known?.label ?? status}</Badge>
}
