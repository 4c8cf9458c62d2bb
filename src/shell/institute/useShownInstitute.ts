import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'

/** The active institute, or null. The session knows its name before the record has been read. */
export function useShownInstitute() {
  const { status, activeInstitute, activeInstituteId } = useInstituteContext()
  const { user } = useAuth()
  if (status !== 'ready' || !activeInstituteId) return null
  const known = user?.instituteId === activeInstituteId ? user.instituteName : ''
  return {
    id: activeInstituteId,
    name: activeInstitute?.name?.trim() || known || 'Institute',
    code: activeInstitute?.code?.trim() ?? '',
  }
}
