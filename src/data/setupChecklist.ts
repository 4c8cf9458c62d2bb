import { createContext, useContext } from 'react'
import type { PagePath } from '../core/pageLabels.ts'

export interface SetupChecklistStep {
  id: string
  /** The whole menu opens once the core steps are done. The extended ones are optional. */
  kind: 'core' | 'extended'
  title: string
  description: string
  /** The page that the step is done on, and its view. */
  href: PagePath
  search?: { view: string }
  /** "blocked": other steps come first. */
  state: 'todo' | 'done' | 'blocked'
  /** How far it is: "3 classes". */
  detail: string
  blockedReason: string | null
}

export interface SetupChecklistState {
  status: 'needs_institute' | 'loading' | 'error' | 'ready'
  errorMessage: string | null
  /** Empty while the institute is only remembered as complete. */
  steps: SetupChecklistStep[]
  coreDone: number
  coreTotal: number
  extendedDone: number
  extendedTotal: number
  coreComplete: boolean
  /** Nothing is closed for the set-up's sake: it is done, or the school only stands between two years. */
  isOpen: boolean
}

export interface SetupChecklistValue {
  state: SetupChecklistState
  /** What was counted before stays when it fails. */
  reload: (options?: { force?: boolean }) => Promise<{ error: Error | null }>
}

export const SetupChecklistContext = createContext<SetupChecklistValue | null>(null)

export function useSetupChecklist(): SetupChecklistValue {
  const value = useContext(SetupChecklistContext)
  if (!value) throw new Error('useSetupChecklist must be used within SetupChecklistProvider')
  return value
}

export const nextSetupStep = ({ steps }: SetupChecklistState) => steps.find(({ state }) => state === 'todo')
