import { beforeEach, expect, test, vi } from 'vitest'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import {
  normalizeDriverPhone,
  removeDriverAccount,
  setDriverAccountStatus,
  syncDriverAppAccount,
} from './driverAccounts.ts'

const KEY = 'tavrin.transport.ops.v1'
const ravi = {
  id: '4ac7fd89-51a0-4e11-9a5b-0c1d2e3f4a5b',
  name: ' Ravi Das ',
  phone: '+91 98765 43210',
  licenseNumber: 'MH12',
  status: 'active' as const,
}

beforeEach(() => vi.stubGlobal('localStorage', new FakeStorage()))
const record = () => JSON.parse(localStorage.getItem(KEY) ?? 'null')

test.each([
  ['+91 98765 43210', '9876543210'],
  ['098765-43210', '9876543210'],
  ['98765 4321', '987654321'],
])('the phone %s signs in as %s', (phone, digits) => {
  expect(normalizeDriverPhone(phone)).toBe(digits)
})

test("a driver's account keeps its number through changes, beside what the driver app has stored", () => {
  localStorage.setItem(KEY, JSON.stringify({ enrollments: [{ id: 'enr-01' }], driverAccounts: 'broken' }))
  syncDriverAppAccount({ driver: ravi, vehicle: { id: 'bus', vehicleNumber: 'BUS-04' } })
  const [made] = record().driverAccounts
  expect(made).toMatchObject({ name: 'Ravi Das', vehicleNumber: 'BUS-04', adminRouteId: null, status: 'active' })
  expect(made.employeeId).toBe(`DRV-${ravi.id.replaceAll(/\D/g, '')}`)

  setDriverAccountStatus(ravi.id, 'inactive')
  expect(record().driverAccounts[0].status).toBe('inactive')
  syncDriverAppAccount({ driver: { ...ravi, id: 'none', name: 'New' } })
  syncDriverAppAccount({ driver: { ...ravi, name: 'Ravi K' } })
  const { id, employeeId, createdAt } = made
  expect(record()).toMatchObject({
    enrollments: [{ id: 'enr-01' }],
    driverAccounts: [
      { id, employeeId, createdAt, name: 'Ravi K', vehicleId: null },
      { name: 'New', employeeId: 'DRV-0000' },
    ],
  })

  removeDriverAccount(ravi.id)
  expect(record()).toMatchObject({ enrollments: [{ id: 'enr-01' }], driverAccounts: [{ name: 'New' }] })
})
