import { createContext, type ReactNode, useEffect, useState } from 'react'
import {
  DEMO_PROFILE_CHANGED_EVENT,
  type DemoProfileId,
  getDemoProfileId,
  loadRegisteredTenant,
  type RegisteredTenant,
  subscribeTenantChanges,
} from './scope.ts'

interface TenantState {
  profileId: DemoProfileId
  tenant: RegisteredTenant | null
}

const readTenantState = (): TenantState => ({ profileId: getDemoProfileId(), tenant: loadRegisteredTenant() })

/** Read it through `useDemoProfile`, which knows the texts and tables that the first load does without. */
export const DemoProfileContext = createContext<TenantState | null>(null)

export function DemoProfileProvider({ children }: { children: ReactNode }) {
  const [state, setState] = useState(readTenantState)

  useEffect(() => subscribeTenantChanges(() => setState(readTenantState())), [])

  useEffect(() => {
    const { profileId, tenant } = state
    globalThis.dispatchEvent(new CustomEvent(DEMO_PROFILE_CHANGED_EVENT, { detail: profileId }))
    if (tenant) return undefined

    let isLeft = false
    let stopSharing: (() => void) | undefined
    void import('./profileSharing.ts').then(
      ({ shareInstituteProfile }) => {
        if (!isLeft) stopSharing = shareInstituteProfile(profileId, () => setState(readTenantState()))
      },
      () => {
        // Without network the portal cannot be opened either.
      },
    )
    return () => {
      isLeft = true
      stopSharing?.()
    }
  }, [state])

  return <DemoProfileContext value={state}>{children}</DemoProfileContext>
}
