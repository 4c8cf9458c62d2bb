import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { instituteLogoUrl } from '../../core/institute/logo.ts'
import { instituteProfileFromSettings } from '../../core/institute/profile.ts'
import { useInstituteProfileQuery } from '../../core/institute/profileQuery.ts'

/** URL of the active institute's logo, or null. */
export function useActiveInstituteLogo() {
  const { status, activeInstituteId } = useInstituteContext()
  const { data } = useInstituteProfileQuery(activeInstituteId, status === 'ready')
  if (!data?.institute || !data.settings) return null
  return instituteLogoUrl(instituteProfileFromSettings(data.institute, data.settings))
}
