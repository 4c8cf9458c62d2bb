/*
 * Lists the buses in a table where an administrator can assign a driver, remove a bus or add one.
 * The card keeps no state: it turns the `transport` it is given into rows, and its controls pass
 * that same snapshot with the change to the functions of the transport store. The parent must
 * therefore render it again with the new snapshot after a change, or the controls would go on
 * working from the old one.
 */
import { Plus, Trash2 } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { twoDigits } from '../../core/format/twoDigits.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { FleetStatusBadge } from '../../transport/FleetStatusBadge.tsx'
import { routeForVehicle } from '../../transport/snapshot.ts'
import { VehicleCell } from '../../transport/VehicleCell.tsx'
import { driverOptions } from '../../transport/vehicles/vehicleRules.ts'
import { enrollmentsForVehicle } from './driverAppRecord.ts'
import { type LocalTransport, removeStoreVehicle, upsertStoreVehicle } from './transportStore.ts'

/**
 * Each row carries `transport` because the cells and the menu receive nothing but the row, yet
 * need the snapshot for their changes. The number of students comes from the enrolments in the
 * driver app's record, not from the stops of the route.
 */
const busRows = (transport: LocalTransport) =>
  transport.vehicles.map((vehicle) => ({
    id: vehicle.id,
    vehicle,
    transport,
    route: routeForVehicle(transport, vehicle.id)?.name ?? '—',
    students: enrollmentsForVehicle(vehicle.id).length,
  }))
type BusRow = ReturnType<typeof busRows>[number]

const columns: DataColumn<BusRow>[] = [
  { head: 'Bus', cell: VehicleCell },
  { head: 'Driver', cell: (row) => <DriverChoice {...row} />, phone: 'plain' },
  { head: 'Route', cell: ({ route }) => route },
  { head: 'Students', cell: ({ students }) => students, align: 'right' },
  { head: 'Status', cell: ({ vehicle }) => <FleetStatusBadge status={vehicle.status} />, phone: 'badge' },
]

function DriverChoice({ vehicle, transport }: Pick<BusRow, 'vehicle' | 'transport'>) {
  // A select can hold only strings, so '' stands for a bus without a driver. It is turned back
  // into null on change, and the rest of the vehicle is passed along unaltered.
  return (
    <Select
      aria-label={`Driver of ${vehicle.vehicleNumber}`}
      value={vehicle.assignedDriverId ?? ''}
      onChange={({ target }) => upsertStoreVehicle(transport, { ...vehicle, assignedDriverId: target.value || null })}
    >
      <option value="">No driver</option>
      {optionsOf(driverOptions(transport.drivers, transport.vehicles, vehicle.id))}
    </Select>
  )
}

const busMenu = ({ id, vehicle, transport }: BusRow) => (
  <RowMenu
    label={`Actions for ${vehicle.vehicleNumber}`}
    items={[{ label: 'Remove', icon: <Trash2 />, danger: true, onSelect: () => removeStoreVehicle(transport, id) }]}
  />
)

/** Adds a bus with the next free number. */
function addBus(transport: LocalTransport) {
  // Removing all but the digits takes the hyphen away too, so 'BUS-03' gives 3 and not -3. A
  // number without digits becomes '' and counts as 0.
  const numbers = transport.vehicles.map(({ vehicleNumber }) => Number(vehicleNumber.replaceAll(/\D/g, '')))
  // Takes one more than the highest number, so gaps stay open: buses 1 and 3 lead to 4. The extra
  // 0 covers an empty fleet, where `Math.max()` alone would give -Infinity; the first bus gets 1.
  const number = twoDigits(Math.max(0, ...numbers) + 1)
  // A new bus has no id to pass, unlike the change of driver above, which sends the whole vehicle
  // with its id.
  upsertStoreVehicle(transport, {
    vehicleNumber: `BUS-${number}`,
    registrationNumber: `KA-01-TV-00${number}`,
    capacity: 40,
    status: 'active',
    assignedDriverId: null,
    notes: '',
  })
}

export function BusesCard({ transport }: { transport: LocalTransport }) {
  return (
    <Card>
      <CardHeader
        title="Buses"
        hint={counted(transport.vehicles.length, 'bus', 'buses')}
        action={
          <Button type="button" onClick={() => addBus(transport)}>
            <Plus aria-hidden="true" /> Add bus
          </Button>
        }
      />
      <DataTable label="Buses" rows={busRows(transport)} columns={columns} actions={busMenu} />
    </Card>
  )
}
