/*
 * Shows four leave counts as tiles: three on the teacher queue and one on student requests still
 * pending. The counts come ready from the figures hook, so nothing is calculated here.
 */
import type { Uuid } from '../core/api/wireTypes.ts'
import { Card } from '../shell/kit/Card.tsx'
import { CardBody } from '../shell/kit/CardBody.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { useLeaveFigures } from './useLeaveFigures.ts'

export function LeaveAnalytics({ instituteId }: { instituteId: Uuid | null }) {
  const { figures } = useLeaveFigures(instituteId)
  // Without figures each value is undefined, and the default in the `map` below turns it into '…'.
  // A count of 0 is not undefined and shows as 0, so "none" and "not known yet" stay distinct.
  const tiles = [
    ['Teacher requests', figures?.total],
    ['Pending now', figures?.pending],
    ['Student pending (Harbelle)', figures?.studentPendingInHarbelle],
    ['Ignored', figures?.ignored],
  ] as const
  return (
    <Card>
      <CardHeader title="Leave analytics" hint="Teacher leave queue" />
      <CardBody>
        <dl className="tv-leave-tiles">
          {tiles.map(([label, value = '…']) => (
            <div key={label} className="tv-leave-tile">
              <dt className="tv-muted tv-text-tiny">{label}</dt>
              <dd className="tv-leave-tile__value">{value}</dd>
            </div>
          ))}
        </dl>
      </CardBody>
    </Card>
  )
}
