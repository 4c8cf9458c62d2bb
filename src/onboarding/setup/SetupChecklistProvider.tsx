import type { ReactNode } from 'react'
import { SetupChecklistContext } from '../../data/dashboards/setupChecklist.ts'
import { useSetupChecklistState } from './useSetupChecklistState.ts'

/** Wraps all signed-in pages: provides what the active institute still has to create before all pages open. */
export function SetupChecklistProvider({ children }: { children: ReactNode }) {
  return <SetupChecklistContext value={useSetupChecklistState()}>{children}</SetupChecklistContext>
}
