import { createContext, useContext } from 'react'
import type { PagePath } from '../../core/pages/adminPages.ts'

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
  /** Progress so far: "3 classes". */
  detail: string
  blockedReason: string | null
}

export interface SetupChecklistState {
  status: 'needs_institute' | 'loading' | 'error' | 'ready'
  errorMessage: string | null
  /** Empty while the set-up is only known to be complete from an earlier visit. */
  steps: SetupChecklistStep[]
  coreDone: number
  coreTotal: number
  extendedDone: number
  extendedTotal: number
  coreComplete: boolean
  /** Whether the whole menu is open: the set-up is complete, or the school is only between two academic years. */
  isOpen: boolean
}

export interface SetupChecklistValue {
  state: SetupChecklistState
  /** Keeps the previous counts if reading fails. */
  reload: (options?: { force?: boolean }) => Promise<{ error: Error | null }>
}

export const SetupChecklistContext = createContext<SetupChecklistValue | null>(null)

export function useSetupChecklist(): SetupChecklistValue {
  const value = useContext(SetupChecklistContext)
  if (!value) throw new Error('useSetupChecklist must be used within SetupChecklistProvider')
  return value
}

export const nextSetupStep = ({ steps }: SetupChecklistState) => steps.find(({ state }) => state === 'todo')
