import type { CreateAttempt } from '../api/create.ts'
import type { ApiWrite } from '../api/write.ts'
import { sentenceCase } from '../format/words.ts'

export interface OfflineQueueItem {
  id: string
  op: 'create' | 'update' | 'delete' | 'submit'
  /** Label of the module that the write concerns. */
  module: string
  label: string
  payload: Record<string, unknown>
  /** ISO time of queueing. */
  createdAt: string
  /** Failed replays so far. */
  attempts: number
  status: 'pending' | 'syncing' | 'failed'
  /** The app of the product family that owns the write; "admin" when absent. */
  app?: string
  /** Who made the write. It is sent in no other name. */
  userId?: string
  /** Whose record it changes, in the user's words. */
  subject?: string
  lastError?: string
  /** It failed for a passing reason, such as a weak line, and is sent again by itself. */
  triesAgain?: boolean
  /** It was sent, and nobody can find out what became of it. Only the user can say whether to send it again. */
  mayHaveArrived?: boolean
  /** What the service has that may be this one. */
  found?: readonly Record<string, unknown>[]
  /** It was sent, and its fate is open. The service's own list will tell. */
  attempt?: CreateAttempt
}

interface AdminApiPayload extends Record<string, unknown>, ApiWrite {
  kind: 'admin-api'
}

export function isAdminApiPayload(payload: unknown): payload is AdminApiPayload {
  if (typeof payload !== 'object' || payload === null) return false
  const { kind, method, path } = payload as Partial<AdminApiPayload>
  return kind === 'admin-api' && typeof method === 'string' && typeof path === 'string'
}

export function queueOpForMethod(method: string): OfflineQueueItem['op'] {
  switch (method.toUpperCase()) {
    case 'POST':
      return 'create'
    case 'PUT':
    case 'PATCH':
      return 'update'
    case 'DELETE':
      return 'delete'
    default:
      return 'submit'
  }
}

/** "/api/v1/access-roles" concerns "Access Roles". */
export function moduleLabelFromPath(path: string): string {
  const pieces = path.split('/').filter(Boolean)
  return (pieces[2] ?? pieces.at(-1) ?? 'Admin').split('-').map(sentenceCase).join(' ')
}

/** Tells whether an item concerns the given app (all apps when none is given) and the signed-in user. */
export function ownedBy(app: string | undefined, userId: string | null) {
  return (item: OfflineQueueItem) =>
    (app === undefined || (item.app ?? 'admin') === app) && (item.userId === undefined || item.userId === userId)
}
