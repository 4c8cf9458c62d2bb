import type { ReactNode } from 'react'
import { SetupChecklistContext } from '../../data/setupChecklist.ts'
import { useSetupChecklistState } from './useSetupChecklistState.ts'

/** Around all signed-in pages: what the active institute still has to create before its whole menu opens. */
export function SetupChecklistProvider({ children }: { children: ReactNode }) {
  return <SetupChecklistContext value={useSetupChecklistState()}>{children}</SetupChecklistContext>
}
