import type { Uuid } from '../../core/api/wireTypes.ts'
import { isListKnown } from '../../core/listState.ts'
import { useTransportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import type { TransportRouteItem, TransportStopItem } from '../../data/transport/transportRoutes.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { routeStudentCount } from '../snapshot.ts'
import { toView } from '../toView.ts'
import './vehicles.css'

type Submitted = Pick<TransportStopItem, 'approvalStatus'>
const isPending = ({ approvalStatus }: Submitted) => approvalStatus === 'pending'

interface DriverSubmissionsCardProps {
  instituteId: Uuid | null
  /** Undefined if the bus has no route. */
  route: TransportRouteItem | undefined
}

/** What the driver has submitted for the route of a bus, whether approved or not. */
export function DriverSubmissionsCard({ instituteId, route }: DriverSubmissionsCardProps) {
  const enrollments = useListRows(useTransportEnrollmentsQuery(instituteId))
  const stops = route?.setupStops ?? []
  const approvedStops = stops.filter(({ approvalStatus }) => approvalStatus === 'approved')
  const pendingStops = stops.filter(isPending)
  const pendingRiders = enrollments.items.filter((rider) => rider.routeId === route?.id && isPending(rider))
  return (
    <Card>
      <CardHeader
        title="Driver submissions"
        hint="Approved = active · Pending = awaiting review"
        action={
          pendingStops.length + pendingRiders.length > 0 && <ButtonLink {...toView('reviews')}>Review</ButtonLink>
        }
      />
      <CardBody className="tv-stack">
        <h3 className="tv-strong">Approved Stops ({approvedStops.length})</h3>
        {approvedStops.length === 0 && <p className="tv-muted">No approved stops yet.</p>}
        <ol className="tv-submitted-stops">
          {approvedStops.map(({ id, name }) => (
            <li key={id}>{name}</li>
          ))}
        </ol>
        <FactList
          isShort
          facts={[
            ['Approved students', String(route ? routeStudentCount(route) : 0)],
            ['Pending stops', String(pendingStops.length)],
            ['Pending assignments', isListKnown(enrollments) ? String(pendingRiders.length) : '…'],
          ]}
        />
        <Waiting title="Pending Stops" entries={pendingStops.map(({ id, name }) => ({ id, text: name }))} />
        <Waiting
          title="Pending Student Assignments"
          entries={pendingRiders.map(({ id, studentName, studentClass, pickupStopName }) => ({
            id,
            text: `${studentName} (${studentClass}) → ${pickupStopName}`,
          }))}
        />
      </CardBody>
    </Card>
  )
}

function Waiting({ title, entries }: { title: string; entries: { id: Uuid; text: string }[] }) {
  if (entries.length === 0) return null
  return (
    <>
      <h3 className="tv-strong">{title}</h3>
      <ul className="tv-stack tv-stack--tight">
        {entries.map(({ id, text }) => (
          <li key={id} className="tv-row">
            <Badge tone="warning">Pending</Badge> {text}
          </li>
        ))}
      </ul>
    </>
  )
}
