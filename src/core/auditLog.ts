import { shortMoment } from './format/dateFormat.ts'
import { readJson, writeJson } from './storage/storage.ts'
import { currentDate } from './timing/clock.ts'

const AUDIT_LOG_KEY = 'tavrin.admin.audit-log.v1'
const AUDIT_LOG_MAX_ENTRIES = 500

/** How long a deleted item stays in the recycle bin. */
export const RECYCLE_BIN_RETENTION_DAYS = 90

// Actions with one of these phrases are about private messages. They are never logged, not even the fact that a message
// was sent.
const AUDIT_PRIVATE_PHRASES = [
  'private chat',
  'direct message',
  'dm ',
  'conversation',
  'chat message',
  'message thread',
]

interface AuditEntry {
  id: string
  user: string
  role: string
  action: string
  target: string
  module: string
  status: string
  /** Time as shown; `atSort` is the same time in ISO form. */
  at: string
  atSort: string
  actorScope: 'admin'
}

type AuditAction = Pick<AuditEntry, 'user' | 'action' | 'target' | 'module'> &
  Partial<Pick<AuditEntry, 'role' | 'status'>>

/** Logs an administrative action on this device. Returns null for actions that must not be logged. */
export function appendAdminAuditLog({ role = 'Admin', status = 'success', ...action }: AuditAction): AuditEntry | null {
  const words = `${action.action} ${action.target} ${action.module}`.toLowerCase()
  if (AUDIT_PRIVATE_PHRASES.some((phrase) => words.includes(phrase))) return null

  const now = currentDate()
  const entry: AuditEntry = {
    id: `AUD-${now.getTime()}`,
    ...action,
    role,
    status,
    at: shortMoment(now),
    atSort: now.toISOString(),
    actorScope: 'admin',
  }
  const stored = readJson(AUDIT_LOG_KEY)
  const earlier = Array.isArray(stored) ? stored.filter(isAdminEntry) : []
  writeJson(AUDIT_LOG_KEY, [entry, ...earlier].slice(0, AUDIT_LOG_MAX_ENTRIES))
  return entry
}

const isAdminEntry = (value: unknown): value is AuditEntry =>
  typeof value === 'object' && value !== null && 'actorScope' in value && value.actorScope === 'admin'
