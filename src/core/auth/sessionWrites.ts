import { isUuid } from '../api/ids.ts'
import { readActiveInstituteId } from '../institute/activeInstitute.ts'
import { removeKey, writeJson, writeText } from '../storage/storage.ts'
import {
  ADMIN_SESSION_KEY,
  type AdminSession,
  type AuthUser,
  LONG_SESSION_LIFETIME_MS,
  readStoredApiUser,
} from './session.ts'

// Separate from `session.ts`, because a visitor's first page only reads the session.

const ADMIN_REMEMBER_KEY = 'tv_admin_remember'

export function saveAdminSession(user: AuthUser): AdminSession {
  const issuedAt = Date.now()
  const session: AdminSession = {
    userId: user.id,
    email: user.email,
    phone: user.phone,
    name: user.name,
    initials: user.initials,
    role: user.role,
    title: user.title,
    accessRoleId: user.accessRoleId,
    instituteId: user.instituteId,
    instituteName: user.instituteName,
    isVerified: user.isVerified,
    token: '',
    authSource: 'api',
    issuedAt,
    expiresAt: issuedAt + LONG_SESSION_LIFETIME_MS,
  }
  writeJson(ADMIN_SESSION_KEY, session)
  writeText(ADMIN_REMEMBER_KEY, '1')
  return session
}

export function clearAdminSession() {
  removeKey(ADMIN_SESSION_KEY)
  removeKey(ADMIN_REMEMBER_KEY)
}

/** The user's own data, without role and institute. A patch replaces all of it: without a phone, the old one is removed. */
export type UserProfilePatch = Pick<AuthUser, 'name' | 'initials' | 'email' | 'phone' | 'mfaEnabled' | 'lastLoginAt'>

export function mergeUserProfilePatch(user: AuthUser, patch: UserProfilePatch): AuthUser {
  const { name, initials, email, phone, mfaEnabled, lastLoginAt } = patch
  return { ...user, name, initials, email, phone, mfaEnabled, lastLoginAt }
}

/**
 * Stores the active institute in the session. Returns null and changes nothing if `instituteId` is not the active
 * institute.
 */
export function applyActiveInstituteToStoredSession(instituteId: string, instituteName: string): AuthUser | null {
  const id = instituteId.trim()
  const name = instituteName.trim()
  const user = readStoredApiUser()
  if (!user || !name || !isUuid(id) || readActiveInstituteId() !== id) return null
  return storeUser({ ...user, instituteId: id, instituteName: name })
}

export function clearActiveInstituteFromStoredSession(): AuthUser | null {
  const user = readStoredApiUser()
  if (!user || (!user.instituteId && !user.instituteName)) return user
  return storeUser({ ...user, instituteId: '', instituteName: '' })
}

function storeUser(user: AuthUser) {
  saveAdminSession(user)
  return user
}
