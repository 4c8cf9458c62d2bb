import { readJson, removeKey, writeJson } from './storage.ts'

const STORAGE_KEY = 'tavrin.platform-readonly.v1'
const CHANGE_EVENT = 'tavrin-platform-readonly-changed'

/** After these window events the state may have changed, here or in another tab. */
export const READ_ONLY_STATE_EVENTS = ['storage', CHANGE_EVENT, 'focus']

/** An institute without an active academic year may be viewed, not changed. */
export interface PlatformReadOnlyState {
  academicYearLocked: boolean
  academicYearMessage?: string
  updatedAt: string
}

export const READ_ONLY_REASONS = {
  academic_year_locked: {
    title: 'Academic year required',
    body: 'No active academic year is set. Viewing is allowed; creating or editing is blocked until you activate a year in Academic Management.',
  },
}

export type ReadOnlyReason = keyof typeof READ_ONLY_REASONS

export function readPlatformReadOnlyState(): PlatformReadOnlyState {
  const stored = readJson(STORAGE_KEY)
  const known = typeof stored === 'object' && stored !== null ? (stored as Partial<PlatformReadOnlyState>) : {}
  return { academicYearLocked: false, updatedAt: new Date().toISOString(), ...known }
}

/** Writes and tells only what has changed. */
export function updatePlatformReadOnlyState(change: Partial<PlatformReadOnlyState>): PlatformReadOnlyState {
  const current = readPlatformReadOnlyState()
  const next = { ...current, ...change, updatedAt: new Date().toISOString() }
  const isSame =
    next.academicYearLocked === current.academicYearLocked &&
    (next.academicYearMessage ?? '') === (current.academicYearMessage ?? '')
  if (isSame) return current
  writeJson(STORAGE_KEY, next)
  window.dispatchEvent(new CustomEvent(CHANGE_EVENT))
  return next
}

/** For the sign-out: the next user may work in another institute. */
export const forgetPlatformReadOnlyState = () => removeKey(STORAGE_KEY)

export function activeReadOnlyReasons(state = readPlatformReadOnlyState()): ReadOnlyReason[] {
  return state.academicYearLocked ? ['academic_year_locked'] : []
}

export function isPlatformReadOnly(state = readPlatformReadOnlyState()): boolean {
  return activeReadOnlyReasons(state).length > 0
}

export function setAcademicYearLock({ locked, yearLabel }: { locked: boolean; yearLabel?: string }) {
  const { body } = READ_ONLY_REASONS.academic_year_locked
  const message = yearLabel ? `${body} (${yearLabel})` : body
  return updatePlatformReadOnlyState({
    academicYearLocked: locked,
    academicYearMessage: locked ? message : undefined,
  })
}
