import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import { removeKey } from '../../core/storage/storage.ts'
import { currentDate, currentTime } from '../../core/timing/clock.ts'
import type { TransportDriverItem } from '../transport/transportDrivers.ts'

/** A driver's account for the driver app on this device. It is not sent to the service. */
export interface DriverAppAccount {
  id: string
  adminDriverId: Uuid
  employeeId: string
  phoneDigits: string
  name: string
  licenseNumber: string
  vehicleId: Uuid | null
  vehicleNumber: string | null
  adminRouteId: Uuid | null
  status: 'active' | 'inactive'
  createdAt: IsoTime
  updatedAt: IsoTime
}

interface DriverAppRecord {
  driverAccounts: DriverAppAccount[]
}

/** The driver app stores other records under the same key, so they are written back unchanged. */
const store = createClientDataStore<DriverAppRecord>({
  storageKey: 'tavrin.transport.ops.v1',
  eventName: 'tavrin-transport-ops-updated',
  seed: () => ({ driverAccounts: [] }),
  normalize: (stored) => {
    const record = stored as Partial<DriverAppRecord> | null
    return { ...record, driverAccounts: Array.isArray(record?.driverAccounts) ? record.driverAccounts : [] }
  },
})

export const useDriverAccounts = () => store.useSnapshot().driverAccounts

/** "+91 98765 43210" and "098765 43210" are one number. */
export function normalizeDriverPhone(phone: string): string {
  const digits = phone.replaceAll(/\D/g, '')
  if (digits.length === 12 && digits.startsWith('91')) return digits.slice(2)
  return digits.length === 11 && digits.startsWith('0') ? digits.slice(1) : digits
}

interface AccountDetails {
  driver: Pick<TransportDriverItem, 'id' | 'name' | 'phone' | 'licenseNumber' | 'status'>
  vehicle?: { id: Uuid; vehicleNumber: string }
  route?: { id: Uuid }
}

/** Makes the driver's account, or brings it up to date. */
export function syncDriverAppAccount({ driver, vehicle, route }: AccountDetails) {
  const now = currentDate().toISOString()
  const digits = driver.id.replaceAll(/\D/g, '')
  store.mutate((record) => {
    const before = record.driverAccounts.find(({ adminDriverId }) => adminDriverId === driver.id)
    const account: DriverAppAccount = {
      id: before?.id ?? `drv-${digits || currentTime().toString(36)}`,
      adminDriverId: driver.id,
      employeeId: before?.employeeId ?? `DRV-${digits.padStart(4, '0')}`,
      phoneDigits: normalizeDriverPhone(driver.phone),
      name: driver.name.trim(),
      licenseNumber: driver.licenseNumber.trim(),
      vehicleId: vehicle?.id ?? null,
      vehicleNumber: vehicle?.vehicleNumber ?? null,
      adminRouteId: route?.id ?? null,
      status: driver.status === 'inactive' ? 'inactive' : 'active',
      createdAt: before?.createdAt ?? now,
      updatedAt: now,
    }
    const accounts = record.driverAccounts.map((other) => (other === before ? account : other))
    return { ...record, driverAccounts: before ? accounts : [...accounts, account] }
  })
}

export function setDriverAccountStatus(adminDriverId: Uuid, status: DriverAppAccount['status']) {
  const updatedAt = currentDate().toISOString()
  store.mutate((record) => ({
    ...record,
    driverAccounts: record.driverAccounts.map((account) =>
      account.adminDriverId === adminDriverId ? { ...account, status, updatedAt } : account,
    ),
  }))
}

export const removeDriverAccount = (driverId: Uuid) =>
  void store.mutate((record) => ({
    ...record,
    driverAccounts: record.driverAccounts.filter(({ adminDriverId }) => adminDriverId !== driverId),
  }))

/**
 * Removes data about drivers and trips from the device on each visit to the transport pages, because it gets out of
 * date.
 */
export function forgetDriverAppRecords() {
  removeKey('tavrin.transport.ops.v1')
  removeKey('tavrin.transport.route-setup.v1')
  removeKey('tavrin.transport.trip-attendance.v1')
  removeKey('tavrin.transport.notifications.v1')
  removeKey('tavrin.transport.emergencies.v1')
}
