import { readJson, readRecord, removeKey, writeJson } from '../../core/storage/storage.ts'
import { createStore } from '../../core/store.ts'

/** Which pages an institute may open while its set-up is unfinished. Every status but "ready" leaves all open. */
export type SetupGateState = {
  status: 'unknown' | 'ready' | 'error' | 'needs_institute'
  coreComplete: boolean
  allowedPathnames: ReadonlySet<string>
}

export const SETUP_GATE_BASE_PATHS: ReadonlySet<string> = new Set(['/', '/setup'])

export const createUnknownSetupGate = (): SetupGateState => ({
  status: 'unknown',
  coreComplete: true,
  allowedPathnames: SETUP_GATE_BASE_PATHS,
})

const gate = createStore(createUnknownSetupGate())

export const getSetupGateState = gate.get
export const setSetupGateState = gate.set
export const subscribeSetupGate = gate.subscribe

const isIncomplete = (state: SetupGateState) => state.status === 'ready' && !state.coreComplete

/** Where a click on a navigation entry leads: only to Home and Setup while the set-up is unfinished. */
export const setupGateRedirect = (path: string, state: SetupGateState) =>
  isIncomplete(state) && !SETUP_GATE_BASE_PATHS.has(path) ? '/setup' : path

/** Whether the page on screen may stay: the checklist's own links open more pages than the navigation does. */
export const isPathAllowedBySetupGate = (path: string, state: SetupGateState) =>
  !isIncomplete(state) || state.allowedPathnames.has(path)

// The stored marker opens all pages of a complete institute immediately on the next visit. The count that follows
// updates the marker.

const markerKey = (instituteId: string) => `tavrin.admin.setup-core-complete.v1:${instituteId}` as const

export function hasSetupCoreCompleteMarker(instituteId: string): boolean {
  const key = markerKey(instituteId)
  // Earlier releases stored the number 1 instead of an object.
  return readJson(key) === 1 || readRecord(key).complete === true
}

export function writeSetupCoreCompleteMarker(instituteId: string, complete: boolean) {
  const key = markerKey(instituteId)
  if (complete) writeJson(key, { complete: true, at: Date.now() })
  else removeKey(key)
}

/** Calls `listener` when another tab stores a new count result. Returns a function that stops listening. */
export function subscribeSetupCoreCompleteMarker(instituteId: string, listener: () => void): () => void {
  const onStorage = ({ key }: StorageEvent) => {
    if (key === markerKey(instituteId)) listener()
  }
  window.addEventListener('storage', onStorage)
  return () => window.removeEventListener('storage', onStorage)
}
