/*
 * Lists the routes with their bus, driver, stops and riders, and locks or unlocks them. Names are
 * resolved from the `transport` snapshot when the rows are built, and the riders come from the
 * student roster. The button passes the snapshot and the stored route to the transport store,
 * which does the locking.
 */
import { counted } from '../../core/format/counted.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { RouteStatusBadge } from '../../transport/RouteStatusBadge.tsx'
import { driverNameOf, routeStudentCount, vehicleNameOf } from '../../transport/snapshot.ts'
import { VehicleCell } from '../../transport/VehicleCell.tsx'
import { findDemoTransportStudents } from '../people/studentRoster.ts'
import { type LocalTransport, lockStoreRoute, unlockStoreRoute } from './transportStore.ts'

function routeRows(transport: LocalTransport) {
  // The name lookups below take a fleet that says whether it is whole. The device's own data is
  // marked as whole once, for all rows.
  const fleet = { ...transport, isWhole: true }
  // The route is there twice on purpose. Its spread fields serve the cells, and `route` keeps the
  // original for the store, free of the added names and riders. The roster is filtered by id, so
  // riders appear in roster order, once each, and unknown ids are left out.
  return transport.routes.map((route) => ({
    ...route,
    route,
    transport,
    vehicle: vehicleNameOf(fleet, route.vehicleId),
    driver: driverNameOf(fleet, route.driverId),
    riders: findDemoTransportStudents(route.setupStops.flatMap(({ studentIds }) => studentIds))
      .map(({ name, gradeLabel }) => `${name} (${gradeLabel})`)
      .join(', '),
  }))
}
type RouteRow = ReturnType<typeof routeRows>[number]

const columns: DataColumn<RouteRow>[] = [
  { head: 'Route', cell: ({ name, riders }) => <CellLines more={[riders]}>{name}</CellLines>, width: '26%' },
  { head: 'Bus', cell: VehicleCell, phone: 'plain' },
  { head: 'Driver', cell: ({ driver }) => driver },
  { head: 'Stops', cell: ({ setupStops }) => setupStops.length, align: 'right' },
  { head: 'Students', cell: routeStudentCount, align: 'right' },
  {
    head: 'Status',
    cell: ({ configStatus }) => <RouteStatusBadge status={configStatus} />,
    width: '9.5rem',
    phone: 'badge',
  },
]

function lockButton({ transport, route }: RouteRow) {
  // Other statuses, such as 'configured', count as unlocked.
  const isLocked = route.configStatus === 'locked'
  // A route without stops cannot be locked, but a locked one can still be unlocked even if it has
  // no stops. Hence the button is disabled only when both conditions hold.
  return (
    <Button
      type="button"
      size="sm"
      disabled={!isLocked && route.setupStops.length === 0}
      onClick={() => (isLocked ? unlockStoreRoute(transport, route) : lockStoreRoute(transport, route))}
    >
      {isLocked ? 'Unlock' : 'Lock'}
    </Button>
  )
}

export function RoutesCard({ transport }: { transport: LocalTransport }) {
  return (
    <Card>
      <CardHeader
        title="Routes"
        hint={`${counted(transport.routes.length, 'route')} · a lock pauses the driver’s edits`}
      />
      <DataTable
        label="Routes"
        rows={routeRows(transport)}
        columns={columns}
        rowHeight={52}
        cardHeight={116}
        actions={lockButton}
      />
    </Card>
  )
}
