import { useEffect } from 'react'
import { applyApiActiveInstitute, clearApiActiveInstitutePresentation } from '../../core/auth/signedInUser.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { bindTenantOfInstitute } from '../../core/tenant/registeredTenant.ts'

/**
 * Applies the active institute to the session. Not part of the switcher, which is mounted anew with the drawer:
 * applying the institute again would empty the page of its data.
 */
export function ActiveInstituteSync() {
  const { status, activeInstitute } = useInstituteContext()
  const id = activeInstitute?.id
  const name = activeInstitute?.name

  useEffect(() => {
    if (status === 'loading') return
    if (status !== 'ready') return clearApiActiveInstitutePresentation()
    if (!id || !name) return
    applyApiActiveInstitute(id, name)
    bindTenantOfInstitute(id, name)
  }, [status, id, name])

  return null
}
