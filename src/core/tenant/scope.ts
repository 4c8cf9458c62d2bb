import type { IsoTime, Uuid } from '../api/wireTypes.ts'
import { getAuthState } from '../auth/authStore.ts'
import { removeKeysOf } from '../storage/forget.ts'
import { readRecord, readText, writeJson } from '../storage/storage.ts'

/** The institute whose registration was approved on this device. */
export interface RegisteredTenant {
  mode: 'registered'
  instituteId: Uuid
  instituteName: string
  principalName: string
  principalEmail: string
  principalMobile: string
  boundAt: IsoTime
}

export const ACTIVE_TENANT_KEY = 'tavrin.admin.activeTenant.v1'
export const TENANT_INSTITUTE_PROFILES_KEY = 'tavrin.admin.tenantInstituteProfiles.v1'
/** Profiles that are shared with the admissions portal. */
export const SHARED_PROFILES_KEY = 'tavrin.shared.instituteProfile.v1'
export const PROFILE_OVERRIDES_KEY = 'tavrin_institute_profile_overrides'

export const TENANT_CHANGED_EVENT = 'tavrin-admin-tenant-changed'

const DEMO_PROFILE_IDS = ['multi_institute', 'single_institute', 'inter_college'] as const
export type DemoProfileId = (typeof DEMO_PROFILE_IDS)[number]

function isRegisteredTenant(stored: object): stored is RegisteredTenant {
  const { mode, instituteId, instituteName } = stored as Partial<Record<keyof RegisteredTenant, unknown>>
  const isNamed = (text: unknown) => typeof text === 'string' && text.trim() !== ''
  return mode === 'registered' && isNamed(instituteId) && isNamed(instituteName)
}

export function loadRegisteredTenant(): RegisteredTenant | null {
  const stored = readRecord(ACTIVE_TENANT_KEY)
  return isRegisteredTenant(stored) ? stored : null
}

export const hasRegisteredTenant = () => loadRegisteredTenant() !== null

export function saveRegisteredTenant(tenant: RegisteredTenant) {
  writeJson(ACTIVE_TENANT_KEY, tenant)
}

export function getDemoProfileId(): DemoProfileId {
  const stored = readText('tavrin_demo_profile')
  return DEMO_PROFILE_IDS.find((id) => id === stored) ?? 'multi_institute'
}

export const registeredTenantScope = (instituteId: Uuid) => `reg.${instituteId}`

/** Suffix of the storage keys that belong to one institute. */
export function getTenantScope(): string {
  const tenant = loadRegisteredTenant()
  return tenant ? registeredTenantScope(tenant.instituteId) : getDemoProfileId()
}

/** Like `getTenantScope`, but separate for each institute of the user, even if none was registered on this device. */
export function getInstituteScope(): string {
  const instituteId = getAuthState().user?.instituteId
  return instituteId ? registeredTenantScope(instituteId) : getTenantScope()
}

/** Removes the stored names of the institute and its principal. The data stored under the institute's scope stays. */
export const forgetTenant = () => removeKeysOf('institute')

/** Notifies all code that stores data under the tenant scope. */
export function notifyTenantChanged() {
  globalThis.dispatchEvent?.(new Event(TENANT_CHANGED_EVENT))
}

/** Calls back after a change of tenant in this tab or another. */
export function subscribeTenantChanges(callback: () => void): () => void {
  const onStorage = ({ key }: StorageEvent) => {
    if (key === ACTIVE_TENANT_KEY || key === TENANT_INSTITUTE_PROFILES_KEY) callback()
  }
  globalThis.addEventListener?.(TENANT_CHANGED_EVENT, callback)
  globalThis.addEventListener?.('storage', onStorage)
  return () => {
    globalThis.removeEventListener?.(TENANT_CHANGED_EVENT, callback)
    globalThis.removeEventListener?.('storage', onStorage)
  }
}
