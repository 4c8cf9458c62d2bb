import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import {
  deleteTransportStop,
  updateTransportDriver,
  updateTransportRoute,
  updateTransportVehicle,
} from '../transportWrites.ts'

/** Takes out of service what turns out to be wrong with a trip. */
export function DeactivateCard({ trip }: { trip: TransportTrip }) {
  const { vehicleId, driverId, routeId, currentStopId } = trip
  const inactive = { status: 'inactive' } as const
  return (
    <Card>
      <CardHeader title="Deactivate (soft)" hint="Sets status inactive — does not delete permanent history" />
      <CardBody className="tv-row">
        <DeactivateButton what="bus" send={() => updateTransportVehicle(vehicleId, inactive)} />
        <DeactivateButton what="driver" send={() => updateTransportDriver(driverId, inactive)} />
        <DeactivateButton what="route" send={() => updateTransportRoute(routeId, inactive)} />
        <DeactivateButton
          what="current stop"
          done="Stop deactivated (soft-deleted; history preserved)"
          send={currentStopId ? () => deleteTransportStop(currentStopId) : null}
        />
      </CardBody>
    </Card>
  )
}

interface DeactivateButtonProps {
  what: 'bus' | 'driver' | 'route' | 'current stop'
  done?: string
  /** Missing while there is nothing of the kind. */
  send: (() => Promise<unknown>) | null
}

function DeactivateButton({ what, done, send }: DeactivateButtonProps) {
  const { busy, write } = useWrite('transport')
  const deactivated = `${what[0]!.toUpperCase()}${what.slice(1)} deactivated (history preserved)`
  return (
    <Button
      type="button"
      size="sm"
      variant="danger"
      loading={busy}
      disabled={!send}
      onClick={() => send && void write(send, { done: done ?? deactivated, failed: 'Deactivate failed' })}
    >
      Deactivate {what}
    </Button>
  )
}
