import { useSyncExternalStore } from 'react'
import { type PlatformReadOnlyState, READ_ONLY_STATE_EVENTS, readPlatformReadOnlyState } from './readOnly.ts'

let latest = readPlatformReadOnlyState()

/** The same object until the lock changes. */
function snapshot(): PlatformReadOnlyState {
  const current = readPlatformReadOnlyState()
  const isSame =
    current.academicYearLocked === latest.academicYearLocked &&
    current.academicYearMessage === latest.academicYearMessage
  if (!isSame) latest = current
  return latest
}

function subscribe(onChange: () => void) {
  for (const name of READ_ONLY_STATE_EVENTS) window.addEventListener(name, onChange)
  return () => {
    for (const name of READ_ONLY_STATE_EVENTS) window.removeEventListener(name, onChange)
  }
}

export const usePlatformReadOnlyState = () => useSyncExternalStore(subscribe, snapshot)
