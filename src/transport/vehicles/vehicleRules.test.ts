import { expect, test } from 'vitest'
import type { TransportDriverItem } from '../../data/transport/transportDrivers.ts'
import type { TransportVehicleItem } from '../../data/transport/transportVehicles.ts'
import { driverOptions, vehicleRows } from './vehicleRules.ts'

const driver = (name: string, assignedVehicleId: string | null) =>
  ({ id: name, name, assignedVehicleId }) as TransportDriverItem
const vehicle = (id: string, assignedDriverId: string | null) =>
  ({ id, vehicleNumber: id, registrationNumber: '', notes: '', assignedDriverId }) as TransportVehicleItem

const drivers = [driver('Ravi', 'BUS-01'), driver('Asha', 'BUS-02'), driver('Dev', 'sold'), driver('Uma', null)]
const vehicles = [
  vehicle('BUS-01', 'Ravi'),
  vehicle('BUS-02', 'Asha'),
  vehicle('BUS-03', 'gone'),
  vehicle('BUS-04', null),
]

test.each([
  ['BUS-01', ['assigned here', 'currently on BUS-02', 'available', 'available']],
  [undefined, ['currently on BUS-01', 'currently on BUS-02', 'available', 'available']],
])('who could drive %s', (vehicleId, whereabouts) => {
  const options = driverOptions(drivers, vehicles, vehicleId)
  expect(options.map(({ label }) => label.split(' · ')[1])).toEqual(whereabouts)
})

test('a bus is found by its driver', () => {
  expect(vehicleRows(vehicles, { vehicles, drivers, routes: [], isWhole: true }, ' rav').map(({ id }) => id)).toEqual([
    'BUS-01',
  ])
})
