import { expect, test } from 'vitest'
import type { ApiClient } from '../core/api/client.ts'
import { recordingClient } from '../core/testing/recordingClient.ts'
import {
  createTransportDriver,
  createTransportEnrollment,
  saveTransportSettings,
  updateTransportDriver,
  updateTransportStop,
  updateTransportVehicle,
} from './transportWrites.ts'

const id = (digit: number) => `9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f3${digit}`
const driver = {
  displayName: ' Ravi ',
  phone: '98765 43210',
  licenseNumber: 'MH12',
  licenseExpiry: '',
  status: 'active',
  notes: ' ',
  assignedVehicleId: null,
} as const

type Write = (client: ApiClient) => Promise<unknown>

test.each<[string, Write, unknown[]]>([
  [
    'a new driver with a PIN',
    (client) => createTransportDriver({ instituteId: id(1), ...driver, appAccountPin: '4821' }, {}, client),
    [
      'POST',
      '/transport/drivers',
      {
        institute_id: id(1),
        display_name: 'Ravi',
        phone: '98765 43210',
        license_number: 'MH12',
        license_expiry: null,
        status: 'active',
        notes: null,
        assigned_vehicle_id: null,
        user_profile_id: null,
        app_account_pin: '4821',
      },
    ],
  ],
  [
    'a driver who keeps the PIN',
    (client) => updateTransportDriver(` ${id(2)} `, { phone: '9000001234', appAccountPin: ' ' }, client),
    ['PATCH', `/transport/drivers/${id(2)}`, { phone: '9000001234' }],
  ],
  [
    'a bus that loses its driver and its note',
    (client) => updateTransportVehicle(id(3), { assignedDriverId: null, notes: '' }, client),
    ['PATCH', `/transport/vehicles/${id(3)}`, { assigned_driver_id: null, notes: null }],
  ],
  [
    'a stop whose place has no name',
    (client) => updateTransportStop(id(4), { latitude: 18.5, locationLabel: ' ' }, client),
    ['PATCH', `/transport/stops/${id(4)}`, { latitude: 18.5, location_label: '' }],
  ],
  [
    'a seat on a bus',
    (client) => createTransportEnrollment({ instituteId: id(1), studentId: id(5), routeId: id(6) }, client),
    [
      'POST',
      '/transport/enrollments',
      { institute_id: id(1), student_id: id(5), route_id: id(6), pickup_stop_id: null, drop_stop_id: null },
    ],
  ],
  [
    'the working days by their numbers',
    (client) => saveTransportSettings({ instituteId: id(1), workingDays: ['Mon', 'Sun'] }, client),
    ['PUT', `/transport/settings?institute_id=${id(1)}`, { working_days: [1, 0] }],
  ],
])('sends %s', async (_, write, request) => {
  const { sent, client } = recordingClient()
  await write(client)
  expect(sent).toEqual([request])
})

test.each<[string, Write]>([
  [
    'student_id must be a valid UUID',
    (client) => createTransportEnrollment({ instituteId: id(1), studentId: '5', routeId: '' }, client),
  ],
  ['At least one field is required', (client) => updateTransportDriver(id(2), { appAccountPin: '' }, client)],
])('says "%s" before anything is sent', async (message, write) => {
  const { sent, client } = recordingClient()
  await expect(write(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})
