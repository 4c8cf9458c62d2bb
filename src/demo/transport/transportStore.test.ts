/*
 * Runs the transport store and the notice feed against a stubbed localStorage. The tests make
 * their changes through the exported functions and then read the stored JSON back, so the
 * expectations cover what was persisted and not what a call returned. `stored()` is read anew for
 * each change, because the store functions write back the whole object they are given.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { readJson } from '../../core/storage/storage.ts'
import { FakeStorage } from '../../core/testing/fakeStorage.ts'
import { setDriverAccountStatus } from '../../data/device/driverAccounts.ts'
import { findDriverAccount } from './driverAppRecord.ts'
import { fillTransport } from './fillTransport.ts'
import { addTransportNotice } from './noticeFeed.ts'
import {
  type LocalTransport,
  lockStoreRoute,
  setLocalTransport,
  unlockStoreRoute,
  upsertStoreDriver,
  upsertStoreVehicle,
} from './transportStore.ts'

/**
 * The end of the key has to match what getTenantScope() returns under test, because the store
 * builds its key from it.
 */
const stored = () => readJson('tavrin.admin.transport.v2.multi_institute') as LocalTransport
const notices = () =>
  (readJson('tavrin.transport.notifications.v1') as { items: { id: string; title: string }[] })?.items

beforeEach(() => {
  // Stub the storage before filling it, so that the sample data lands in this test's own storage.
  vi.stubGlobal('localStorage', new FakeStorage())
  fillTransport()
})

test('a driver on another bus leaves the old one, whichever of both is changed', () => {
  const [, secondBus] = stored().vehicles
  // Only the bus is edited here. Its old driver, the new driver's old bus and the routes must
  // follow.
  upsertStoreVehicle(stored(), { ...secondBus!, assignedDriverId: 'DR-01' })
  expect(stored().vehicles.map(({ assignedDriverId }) => assignedDriverId)).toEqual([null, 'DR-01', null])
  expect(stored().drivers.map(({ assignedVehicleId }) => assignedVehicleId)).toEqual(['VH-02', null, null])
  expect(stored().routes.map(({ driverId }) => driverId)).toEqual([null, 'DR-01'])

  const [, secondDriver] = stored().drivers
  // The same move from the driver's side: DR-02 takes VH-02, so DR-01 ends up without a bus.
  upsertStoreDriver(stored(), { ...secondDriver!, assignedVehicleId: 'VH-02' })
  expect(stored().vehicles.map(({ assignedDriverId }) => assignedDriverId)).toEqual([null, 'DR-02', null])
  expect(stored().drivers.map(({ assignedVehicleId }) => assignedVehicleId)).toEqual([null, 'VH-02', null])
})

test('a driver who is shut out of the app stays so on a new bus', () => {
  setDriverAccountStatus('DR-01', 'inactive')
  const [driver] = stored().drivers
  // The new bus makes the store sync the account, and the inactive status has to survive that.
  upsertStoreDriver(stored(), { ...driver!, assignedVehicleId: 'VH-03' })
  expect(findDriverAccount('DR-01')).toMatchObject({ vehicleNumber: 'BUS-03', status: 'inactive' })
})

test('locking a route notifies its driver, and a route without stops cannot be locked', () => {
  lockStoreRoute(stored(), stored().routes[0]!)
  expect(stored().routes[0]).toMatchObject({ configStatus: 'locked', lockedBy: 'Admin' })
  unlockStoreRoute(stored(), stored().routes[0]!)
  expect(stored().routes[0]).toMatchObject({ configStatus: 'configured', lockedBy: null, lockedAt: null })
  setLocalTransport({ ...stored(), routes: [{ ...stored().routes[0]!, setupStops: [] }] })
  // Without setup stops this call returns early, so the two notices below come from the first lock
  // and the unlock.
  lockStoreRoute(stored(), stored().routes[0]!)
  expect(notices().map(({ title }) => title)).toEqual(['Route setup unlocked', 'Route setup locked'])
})

test('the feed keeps the newest 200 notices, each once', () => {
  const add = (id: number) =>
    addTransportNotice({ id: `n-${id}`, audience: 'driver', category: 'route', title: '', message: '' })
  // Ids 0 to 200 make 201 notices, so n-0 drops out. Adding n-7 again moves it to the top without
  // growing the list, and n-1 stays last.
  for (let id = 0; id <= 200; id++) add(id)
  add(7)
  expect(notices()).toHaveLength(200)
  expect([notices()[0]?.id, notices().at(-1)?.id]).toEqual(['n-7', 'n-1'])
})
