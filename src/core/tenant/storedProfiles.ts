import { type InstituteProfile, normalizeInstituteProfile } from '../institute/profile.ts'
import { readRecord, writeJson } from '../storage/storage.ts'
import type { StoredKey } from '../storage/stored.ts'

// Several profiles share one storage key, each under the id of its institute.

export function storeProfile(key: StoredKey, id: string, profile: InstituteProfile) {
  writeJson(key, { ...readRecord(key), [id]: profile })
}

export function readProfile(key: StoredKey, id: string, fallback: InstituteProfile): InstituteProfile {
  const stored = readRecord(key)[id]
  return normalizeInstituteProfile(typeof stored === 'object' && stored !== null ? stored : fallback)
}
