import { sentenceCase } from '../../core/format/words.ts'
import type { TransportTrip } from '../../data/transport/transportTrips.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import {
  deleteTransportStop,
  updateTransportDriver,
  updateTransportRoute,
  updateTransportVehicle,
} from '../transportWrites.ts'

/** Deactivates the bus, driver, route or current stop of a trip. */
export function DeactivateCard({ trip }: { trip: TransportTrip }) {
  const { vehicleId, driverId, routeId, currentStopId, currentStopName } = trip
  const inactive = { status: 'inactive' } as const
  // The current stop changes as the bus drives on. Ignore clicks for a moment then, so that the wrong stop is not
  // deactivated.
  const around = useMovedRows<HTMLDivElement>([currentStopId ?? ''])
  return (
    <Card>
      <CardHeader title="Deactivate (soft)" hint="Sets status inactive — does not delete permanent history" />
      <CardBody>
        <div ref={around} className="tv-row">
          <DeactivateButton what="bus" send={() => updateTransportVehicle(vehicleId, inactive)} />
          <DeactivateButton what="driver" send={() => updateTransportDriver(driverId, inactive)} />
          <DeactivateButton what="route" send={() => updateTransportRoute(routeId, inactive)} />
          <DeactivateButton
            what="current stop"
            title={currentStopName ?? undefined}
            done="Stop deactivated (soft-deleted; history preserved)"
            send={currentStopId ? () => deleteTransportStop(currentStopId) : null}
          />
        </div>
      </CardBody>
    </Card>
  )
}

interface DeactivateButtonProps {
  what: 'bus' | 'driver' | 'route' | 'current stop'
  /** Names the item, if the button does not make it clear. */
  title?: string
  done?: string
  /** Null if the trip has no such item. */
  send: (() => Promise<unknown>) | null
}

function DeactivateButton({ what, title, done, send }: DeactivateButtonProps) {
  const { busy, write } = useWrite('transport')
  const deactivated = `${sentenceCase(what)} deactivated (history preserved)`
  return (
    <Button
      type="button"
      size="sm"
      variant="danger"
      loading={busy}
      disabled={!send}
      title={title}
      onClick={() => send && void write(send, { done: done ?? deactivated, failed: 'Deactivate failed' })}
    >
      Deactivate {what}
    </Button>
  )
}
