import { useContext, useMemo } from 'react'
import { REGISTERED_TENANT_STRUCTURE } from './academicStructure.ts'
import { DemoProfileContext } from './DemoProfileProvider.tsx'
import { type DemoProfile, getDemoProfile } from './demoProfiles.ts'
import { getInstituteProfileOverride } from './profileSharing.ts'
import { buildTenantInstituteProfile, loadTenantInstituteProfile } from './registeredTenant.ts'
import { type RegisteredTenant, registeredTenantScope } from './scope.ts'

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

/** The institute as this device knows it: texts and academic structure for where the service gives none. */
export function useDemoProfile() {
  const state = useContext(DemoProfileContext)
  if (!state) throw new Error('useDemoProfile must be used within DemoProfileProvider')

  return useMemo(() => {
    const { profileId, tenant } = state
    const demo = getDemoProfile(profileId)
    const profile = tenant ? registeredProfile(demo, tenant) : demo
    const { instituteSummary, instituteProfile } = profile.admin
    return {
      profileId,
      profile,
      instituteSummary,
      instituteProfile: tenant ? instituteProfile : getInstituteProfileOverride(profileId, instituteProfile),
    }
  }, [state])
}
