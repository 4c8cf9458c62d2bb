import { isUuid } from '../api/ids.ts'
import { readActiveInstituteId } from '../institute/activeInstitute.ts'
import { readRecord, removeKey, writeJson, writeText } from '../storage.ts'

const ADMIN_ROLES = [
  'super_admin',
  'principal',
  'vice_principal',
  'coordinator',
  'teacher',
  'accountant',
  'it_admin',
  'admissions_officer',
] as const
export type AdminRole = (typeof ADMIN_ROLES)[number]

export interface AuthUser {
  id: string
  email: string
  phone?: string
  name: string
  initials: string
  role: AdminRole
  title: string
  /** Absent: no page is closed to the user. */
  accessRoleId?: string
  /** "" while no institute is chosen. */
  instituteId: string
  instituteName: string
  /** False only for an applicant whose registration is not approved yet. */
  isVerified: boolean
  mfaEnabled: boolean
  createdAt: string
  lastLoginAt: string
}

type StoredProfile = Omit<AuthUser, 'id' | 'mfaEnabled' | 'createdAt' | 'lastLoginAt'>

/** The user as kept on the device, so that the next start needs no network. */
export interface AdminSession extends StoredProfile {
  userId: string
  /** Always "": the hosted sign-in keeps the tokens. */
  token: ''
  authSource: 'api'
  issuedAt: number
  expiresAt: number
}

export const ADMIN_SESSION_KEY = 'tv_admin_session_v1'
export const ADMIN_REMEMBER_KEY = 'tv_admin_remember'
export const LONG_SESSION_LIFETIME_MS = 30 * 24 * 60 * 60 * 1000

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

/** Not limited by `expiresAt`: only the hosted sign-in knows whether the session still holds. */
export function loadAdminSession(): AdminSession | null {
  const record: Partial<Record<keyof AdminSession, unknown>> = readRecord(ADMIN_SESSION_KEY)
  if (record.authSource !== 'api' || typeof record.userId !== 'string' || !record.userId) return null
  const issuedAt = isTime(record.issuedAt) ? record.issuedAt : Date.now()
  return {
    userId: record.userId,
    email: text(record.email) ?? '',
    phone: text(record.phone),
    name: text(record.name) ?? '',
    initials: text(record.initials) ?? 'U',
    role: ADMIN_ROLES.find((role) => role === record.role) ?? 'coordinator',
    title: text(record.title) ?? '',
    accessRoleId: text(record.accessRoleId),
    instituteId: text(record.instituteId) ?? '',
    instituteName: text(record.instituteName) ?? '',
    isVerified: record.isVerified !== false,
    token: '',
    authSource: 'api',
    issuedAt,
    expiresAt: isTime(record.expiresAt) ? record.expiresAt : issuedAt + LONG_SESSION_LIFETIME_MS,
  }
}

export const signedInUserId = () => loadAdminSession()?.userId ?? null

const text = (value: unknown) => (typeof value === 'string' ? value : undefined)
const isTime = (value: unknown): value is number =>
  typeof value === 'number' && !Number.isNaN(new Date(value).getTime())

export function clearAdminSession() {
  removeKey(ADMIN_SESSION_KEY)
  removeKey(ADMIN_REMEMBER_KEY)
}

export function sessionToAuthUser(session: AdminSession): AuthUser {
  const { userId, token: _token, authSource: _source, issuedAt, expiresAt: _expires, ...profile } = session
  const savedAt = new Date(issuedAt).toISOString()
  return { ...profile, id: userId, mfaEnabled: false, createdAt: savedAt, lastLoginAt: savedAt }
}

export function readStoredApiUser(): AuthUser | null {
  const session = loadAdminSession()
  return session && sessionToAuthUser(session)
}

/** The fields that a person can change about themselves. The patch is a whole user: a field it lacks is emptied. */
export type UserProfilePatch = Pick<AuthUser, 'name' | 'initials' | 'email' | 'phone' | 'mfaEnabled' | 'lastLoginAt'>

export function mergeUserProfilePatch(user: AuthUser, patch: UserProfilePatch): AuthUser {
  const { name, initials, email, phone, mfaEnabled, lastLoginAt } = patch
  return { ...user, name, initials, email, phone, mfaEnabled, lastLoginAt }
}

/** Only the institute that is active on this device is taken over; null leaves the session as it is. */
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
