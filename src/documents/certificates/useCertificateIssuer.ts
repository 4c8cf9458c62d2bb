import type { Uuid } from '../../core/api/wireTypes.ts'
import { instituteProfileFromSettings } from '../../core/institute/profile.ts'
import { openedInstituteProfileQuery } from '../../core/institute/profileQuery.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { loadRegisteredTenant } from '../../core/tenant/scope.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { useDemoProfile } from '../../data/device/useDemoProfile.ts'
import type { CertificateIssuer } from './fieldRows.ts'

/**
 * The institute's details for certificates. Null while loading, so that no certificate shows another school's name or a
 * former principal.
 */
export function useCertificateIssuer(instituteId: Uuid): CertificateIssuer | null {
  const institute = useAdminQuery(openedInstituteProfileQuery(instituteId))
  const years = useCatalogYearsQuery(instituteId)
  const device = useDemoProfile()
  if (institute.isLoading || years.isLoading) return null

  const own = institute.data && instituteProfileFromSettings(institute.data.institute, institute.data.settings)
  // Data stored on this device is used only for the institute registered on it.
  const registered = loadRegisteredTenant()?.instituteId === instituteId ? device : null
  return {
    name: own?.name || registered?.instituteProfile.name || '',
    address: own?.address || registered?.instituteProfile.address || '',
    principalName: own?.principal || registered?.profile.admin.principalName || '',
    academicYear: years.data?.find(({ status }) => status === 'active')?.label ?? '',
  }
}
