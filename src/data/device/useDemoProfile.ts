import { useSyncExternalStore } from 'react'
import { readText } from '../../core/storage/storage.ts'
import type { StoredKey } from '../../core/storage/stored.ts'
import { buildTenantInstituteProfile, loadTenantInstituteProfile } from '../../core/tenant/registeredTenant.ts'
import {
  ACTIVE_TENANT_KEY,
  getDemoProfileId,
  loadRegisteredTenant,
  PROFILE_OVERRIDES_KEY,
  type RegisteredTenant,
  registeredTenantScope,
  subscribeTenantChanges,
  TENANT_INSTITUTE_PROFILES_KEY,
} from '../../core/tenant/scope.ts'
import { REGISTERED_TENANT_STRUCTURE } from './academicStructure.ts'
import { type DemoProfile, getDemoProfile } from './demoProfiles.ts'
import { getInstituteProfileOverride } from './profileSharing.ts'

function registeredProfile(demo: DemoProfile, tenant: RegisteredTenant): DemoProfile {
  const tenantScope = registeredTenantScope(tenant.instituteId)
  return {
    ...demo,
    academic: REGISTERED_TENANT_STRUCTURE,
    admin: {
      organizationName: tenant.instituteName,
      headerSubtitle: 'Registered institute · Fresh start',
      principalName: tenant.principalName,
      principalTitle: 'Principal',
      instituteSummary: {
        name: tenant.instituteName,
        students: 0,
        attendance: 0,
        growth: 0,
        performance: 'medium',
      },
      instituteProfile: loadTenantInstituteProfile(tenantScope, buildTenantInstituteProfile(tenant)),
    },
  }
}

function readInstitute() {
  const profileId = getDemoProfileId()
  const tenant = loadRegisteredTenant()
  const demo = getDemoProfile(profileId)
  const profile = tenant ? registeredProfile(demo, tenant) : demo
  const { instituteSummary, instituteProfile } = profile.admin
  return {
    profileId,
    profile,
    instituteSummary,
    instituteProfile: tenant ? instituteProfile : getInstituteProfileOverride(profileId, instituteProfile),
  }
}

const SOURCES: StoredKey[] = [ACTIVE_TENANT_KEY, TENANT_INSTITUTE_PROFILES_KEY, PROFILE_OVERRIDES_KEY]
let known: { stored: string; institute: ReturnType<typeof readInstitute> } | null = null

/** Returns the same object until the stored data changes, as `useSyncExternalStore` requires. */
function knownInstitute() {
  const stored = JSON.stringify(SOURCES.map((key) => readText(key)))
  if (known?.stored !== stored) known = { stored, institute: readInstitute() }
  return known.institute
}

/**
 * What this device stores about the institute registered on it: its name and address, and the words and levels of its
 * kind, school or college. If none is registered, those of a demonstration institute.
 */
export const useDemoProfile = () => useSyncExternalStore(subscribeTenantChanges, knownInstitute)
