import { useEffect } from 'react'
import { applyApiActiveInstitute, clearApiActiveInstitutePresentation } from '../../core/auth/signedInUser.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { bindTenantOfInstitute } from '../../core/tenant/registeredTenant.ts'

/**
 * Makes the session follow the active institute. It stands apart from the switcher, which comes and goes with the
 * drawer: to apply an institute anew would empty the page of its data.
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
