import type { Uuid } from '../api/wireTypes.ts'
import { firstCharacters } from '../format/names.ts'
import { defaultInstituteProfile, type InstituteProfile } from '../institute/profile.ts'
import { readText, writeText } from '../storage/storage.ts'
import {
  forgetTenant,
  hasRegisteredTenant,
  loadRegisteredTenant,
  notifyTenantChanged,
  type RegisteredTenant,
  registeredTenantScope,
  saveRegisteredTenant,
  TENANT_INSTITUTE_PROFILES_KEY,
} from './scope.ts'
import { readProfile, storeProfile } from './storedProfiles.ts'

/** Lists that start empty for a registered institute. A missing list would be filled with demonstration data. */
const DIRECTORY_KEYS = [
  'tavrin.admin.students.v2',
  'tavrin.admin.parents.v2',
  'tavrin.admin.classes.v2',
  'tavrin.admin.subjects.v2',
  'tavrin.admin.teachers.v2',
  'tavrin.admin.timetables.v2',
  'tavrin.admin.timetable-schedule.v1',
  'tavrin.admin.transport.v2',
] as const

function seedTenantDirectoryKeys(tenantScope: string) {
  for (const key of DIRECTORY_KEYS) {
    const scopedKey = `${key}.${tenantScope}` as const
    if (readText(scopedKey) === null) writeText(scopedKey, '[]')
  }
}

const saveTenantInstituteProfile = (tenantScope: string, profile: InstituteProfile) =>
  storeProfile(TENANT_INSTITUTE_PROFILES_KEY, tenantScope, profile)

export const loadTenantInstituteProfile = (tenantScope: string, fallback: InstituteProfile) =>
  readProfile(TENANT_INSTITUTE_PROFILES_KEY, tenantScope, fallback)

export function buildTenantInstituteProfile(tenant: RegisteredTenant): InstituteProfile {
  return {
    ...defaultInstituteProfile({ name: tenant.instituteName }),
    principal: tenant.principalName,
    email: tenant.principalEmail,
    phone: tenant.principalMobile,
    logo: firstCharacters(tenant.instituteName, 2).toUpperCase(),
  }
}

interface TenantRegistration {
  instituteId: Uuid
  instituteName: string
  principalName?: string
  principalEmail?: string
  principalMobile?: string
}

/** Makes a newly approved institute the tenant of this device. */
export function bindRegisteredInstituteTenant(registration: TenantRegistration): RegisteredTenant {
  const instituteId = registration.instituteId.trim()
  const tenantScope = registeredTenantScope(instituteId)
  seedTenantDirectoryKeys(tenantScope)
  const known = loadRegisteredTenant()
  if (known?.instituteId === instituteId) return known

  const tenant: RegisteredTenant = {
    mode: 'registered',
    instituteId,
    instituteName: registration.instituteName.trim() || 'New Institute',
    principalName: registration.principalName?.trim() || 'Principal',
    principalEmail: registration.principalEmail?.trim().toLowerCase() ?? '',
    principalMobile: registration.principalMobile?.trim() ?? '',
    boundAt: new Date().toISOString(),
  }
  saveRegisteredTenant(tenant)
  saveTenantInstituteProfile(tenantScope, buildTenantInstituteProfile(tenant))
  notifyTenantChanged()
  return tenant
}

/**
 * Makes the open institute the tenant if this device has its lists. Otherwise forgets the last tenant, so that the user
 * does not see its name and lists.
 */
export function bindTenantOfInstitute(instituteId: Uuid, instituteName: string) {
  const isKeptHere = readText(`${DIRECTORY_KEYS[0]}.${registeredTenantScope(instituteId)}`) !== null
  if (isKeptHere) {
    bindRegisteredInstituteTenant({ instituteId, instituteName })
  } else if (hasRegisteredTenant()) {
    forgetTenant()
    notifyTenantChanged()
  }
}
