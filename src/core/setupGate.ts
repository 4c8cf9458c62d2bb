import { readText, removeKey, writeText } from './storage.ts'

/** Which pages an institute may open while its set-up is unfinished. Every status but "ready" leaves all open. */
export type SetupGateState = {
  status: 'unknown' | 'ready' | 'error' | 'needs_institute'
  coreComplete: boolean
  allowedPathnames: ReadonlySet<string>
}

export const SETUP_GATE_BASE_PATHS: ReadonlySet<string> = new Set(['/', '/setup'])
export const SETUP_CORE_MARKER_FRESH_MS = 300_000

export const createUnknownSetupGate = (): SetupGateState => ({
  status: 'unknown',
  coreComplete: true,
  allowedPathnames: SETUP_GATE_BASE_PATHS,
})

let gate = createUnknownSetupGate()
const listeners = new Set<() => void>()

export const getSetupGateState = () => gate

export function setSetupGateState(next: SetupGateState) {
  gate = next
  for (const listener of listeners) listener()
}

export function subscribeSetupGate(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

const isIncomplete = (state: SetupGateState) => state.status === 'ready' && !state.coreComplete

/** Where a click on a navigation entry leads: only to Home and Setup while the set-up is unfinished. */
export const setupGateRedirect = (path: string, state: SetupGateState) =>
  isIncomplete(state) && !SETUP_GATE_BASE_PATHS.has(path) ? '/setup' : path

/** Whether the page on screen may stay: the checklist's own links open more pages than the navigation does. */
export const isPathAllowedBySetupGate = (path: string, state: SetupGateState) =>
  !isIncomplete(state) || state.allowedPathnames.has(path)

// The marker lets a returning administrator through before the checklist has been read again.

export type SetupCoreCompleteMarker = { complete: true; at: number }

export const setupCoreCompleteMarkerKey = (instituteId: string) => `tavrin.admin.setup-core-complete.v1:${instituteId}`

export function readSetupCoreCompleteMarker(instituteId: string): SetupCoreCompleteMarker | null {
  const text = readText(setupCoreCompleteMarkerKey(instituteId))
  if (text === null) return null
  // Written by earlier releases: complete, at an unknown time.
  if (text === '1') return { complete: true, at: 0 }
  try {
    const stored = JSON.parse(text) as { complete?: unknown; at?: unknown } | null
    return stored?.complete === true && Number.isFinite(stored.at) ? { complete: true, at: stored.at as number } : null
  } catch {
    return null
  }
}

export const hasSetupCoreCompleteMarker = (instituteId: string) => readSetupCoreCompleteMarker(instituteId) !== null

export function isSetupCoreCompleteMarkerFresh(instituteId: string, now = Date.now()) {
  const marker = readSetupCoreCompleteMarker(instituteId)
  return marker !== null && now - marker.at <= SETUP_CORE_MARKER_FRESH_MS
}

export function writeSetupCoreCompleteMarker(instituteId: string, complete: boolean, now = Date.now()) {
  const key = setupCoreCompleteMarkerKey(instituteId)
  if (complete) writeText(key, JSON.stringify({ complete: true, at: now }))
  else removeKey(key)
}
