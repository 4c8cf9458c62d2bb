import { isUuid } from '../api/ids.ts'
import { readText, removeKey, writeText } from '../storage/storage.ts'

const STORAGE_KEY = 'tavrin.admin.activeInstituteId.v1'
const CHANGE_EVENT = 'tavrin-admin-active-institute-changed'
export const INSTITUTE_REFUSED = 'Selected institute is not available for this account'

export interface InstituteMembership {
  instituteId: string
  /** The user may open the institute only if this is "active". */
  status: string
}

/**
 * How the active institute was found. `cleared_invalid`: the stored one is no longer allowed and several remain;
 * `needs_selection`: none was stored and several are allowed.
 */
export type ActiveInstituteReason = 'none' | 'stored' | 'single' | 'cleared_invalid' | 'needs_selection'

interface ActiveInstituteResolution {
  instituteId: string | null
  reason: ActiveInstituteReason
}

interface AllowedInstitutes {
  /**
   * The institutes that a platform operator may open. Used instead of the memberships, because an operator has none.
   */
  allowInstituteIds?: string[]
}

export function readActiveInstituteId(): string | null {
  const stored = readText(STORAGE_KEY)?.trim()
  return isUuid(stored) ? stored : null
}

export function writeActiveInstituteId(id: string | null) {
  if (!id) removeKey(STORAGE_KEY)
  else if (!isUuid(id) || !writeText(STORAGE_KEY, id)) return
  window.dispatchEvent(new Event(CHANGE_EVENT))
}

export function clearActiveInstituteId() {
  writeActiveInstituteId(null)
}

let quiet = false

/**
 * Runs `store` without calling the subscribers of `subscribeActiveInstitute`, because the caller applies the result
 * itself.
 */
export function withoutNotifying<Result>(store: () => Result): Result {
  quiet = true
  try {
    return store()
  } finally {
    quiet = false
  }
}

export function subscribeActiveInstitute(onChange: () => void) {
  const listener = () => {
    if (!quiet) onChange()
  }
  window.addEventListener(CHANGE_EVENT, listener)
  return () => window.removeEventListener(CHANGE_EVENT, listener)
}

export function activeMembershipInstituteIds(memberships: InstituteMembership[]): string[] {
  return memberships
    .filter(({ status, instituteId }) => status === 'active' && isUuid(instituteId))
    .map(({ instituteId }) => instituteId)
}

function allowedIds(memberships: InstituteMembership[], { allowInstituteIds }: AllowedInstitutes) {
  return allowInstituteIds?.filter(isUuid) ?? activeMembershipInstituteIds(memberships)
}

/** Returns the active institute. Removes a stored id that is not allowed, and stores the only allowed one. */
export function resolveActiveInstitute(
  memberships: InstituteMembership[],
  storedId: string | null = readActiveInstituteId(),
  options: AllowedInstitutes = {},
): ActiveInstituteResolution {
  const allowed = allowedIds(memberships, options)
  if (storedId && allowed.includes(storedId)) return { instituteId: storedId, reason: 'stored' }

  if (storedId) clearActiveInstituteId()
  const [only] = allowed
  if (!only) return { instituteId: null, reason: 'none' }
  if (allowed.length > 1) return { instituteId: null, reason: storedId ? 'cleared_invalid' : 'needs_selection' }
  writeActiveInstituteId(only)
  return { instituteId: only, reason: 'single' }
}

/** Stores the institute that the user has chosen. Throws when it is not allowed. */
export function storeSelectedInstituteId(
  instituteId: string,
  memberships: InstituteMembership[],
  options: AllowedInstitutes = {},
) {
  if (!allowedIds(memberships, options).includes(instituteId)) throw new Error(INSTITUTE_REFUSED)
  writeActiveInstituteId(instituteId)
}
