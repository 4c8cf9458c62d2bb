import type { Uuid } from '../api/wireTypes.ts'
import { createClientDataStore } from '../storage/clientStore.ts'

/** Without an active academic year, some pages are read-only: `core/access/writes.ts` lists them. */
export interface PlatformReadOnlyState {
  academicYearLocked: boolean
  academicYearMessage?: string
  /**
   * The institute that this lock was worked out for. All windows share the lock, but another window may show a
   * different institute.
   */
  instituteId?: Uuid
  updatedAt: string
}

export const READ_ONLY_REASONS = {
  academic_year_locked: {
    title: 'Academic year required',
    body: 'Until one is active, subjects, modules and driver stops on Home can only be viewed. Everything else works as usual.',
  },
}

type ReadOnlyReason = keyof typeof READ_ONLY_REASONS

const unlocked = (): PlatformReadOnlyState => ({ academicYearLocked: false, updatedAt: new Date().toISOString() })

const store = createClientDataStore({
  storageKey: 'tavrin.platform-readonly.v1',
  eventName: 'tavrin-platform-readonly-changed',
  seed: unlocked,
  normalize: (stored) => ({ ...unlocked(), ...(stored as object) }),
})

export const readPlatformReadOnlyState = store.load
export const usePlatformReadOnlyState = store.useSnapshot

/** Stores the new state and notifies subscribers only if something has changed. */
export function updatePlatformReadOnlyState(change: Partial<PlatformReadOnlyState>): PlatformReadOnlyState {
  const current = readPlatformReadOnlyState()
  const next = { ...current, ...change, updatedAt: new Date().toISOString() }
  const isSame =
    next.academicYearLocked === current.academicYearLocked &&
    next.instituteId === current.instituteId &&
    (next.academicYearMessage ?? '') === (current.academicYearMessage ?? '')
  return isSame ? current : store.set(next)
}

export function activeReadOnlyReasons(state = readPlatformReadOnlyState()): ReadOnlyReason[] {
  return state.academicYearLocked ? ['academic_year_locked'] : []
}

export function isPlatformReadOnly(state = readPlatformReadOnlyState()): boolean {
  return activeReadOnlyReasons(state).length > 0
}

interface AcademicYearLock extends Pick<PlatformReadOnlyState, 'instituteId'> {
  locked: boolean
  yearLabel?: string
}

export function setAcademicYearLock({ locked, yearLabel, instituteId }: AcademicYearLock) {
  const { body } = READ_ONLY_REASONS.academic_year_locked
  const message = yearLabel ? `${body} (${yearLabel})` : body
  return updatePlatformReadOnlyState({
    academicYearLocked: locked,
    academicYearMessage: locked ? message : undefined,
    instituteId,
  })
}
