import { readRecord } from '../storage/storage.ts'
import { DAY_MS } from '../timing/durations.ts'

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
  /** Undefined for a user without an access role. */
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

/** The user as stored on this device, so that the next start needs no network. */
export interface AdminSession extends StoredProfile {
  userId: string
  /** Always "", because the hosted sign-in stores the tokens. */
  token: ''
  authSource: 'api'
  issuedAt: number
  expiresAt: number
}

export const ADMIN_SESSION_KEY = 'tv_admin_session_v1'
export const LONG_SESSION_LIFETIME_MS = 30 * DAY_MS

/**
 * Returns the stored session, even after its `expiresAt`, because only the hosted sign-in knows whether the session is
 * still valid.
 */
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

function sessionToAuthUser(session: AdminSession): AuthUser {
  const { userId, token: _token, authSource: _source, issuedAt, expiresAt: _expires, ...profile } = session
  const savedAt = new Date(issuedAt).toISOString()
  return { ...profile, id: userId, mfaEnabled: false, createdAt: savedAt, lastLoginAt: savedAt }
}

export function readStoredApiUser(): AuthUser | null {
  const session = loadAdminSession()
  return session && sessionToAuthUser(session)
}
