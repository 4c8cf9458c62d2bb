import type { CreateAttempt } from '../api/create.ts'
import type { ApiWrite } from '../api/write.ts'
import { sentenceCase } from '../format/words.ts'

export interface OfflineQueueItem {
  id: string
  /** See `STORED_VERSION`. */
  version?: number
  op: 'create' | 'update' | 'delete' | 'submit'
  /** Label of the module that the write concerns. */
  module: string
  label: string
  payload: Record<string, unknown>
  /** ISO time at which the write was queued. */
  createdAt: string
  /** Number of failed attempts to send the write. */
  attempts: number
  status: 'pending' | 'syncing' | 'failed'
  /** The app of the product family that owns the write; "admin" when absent. */
  app?: string
  /** The user who made the write. It is sent only while this user is signed in. */
  userId?: string
  /** Name of the person or record that the write concerns, such as "Aarav Sharma". */
  subject?: string
  lastError?: string
  /** The write failed for a temporary reason, such as a lost connection, and is retried automatically. */
  triesAgain?: boolean
  /** The write was sent, but its outcome cannot be found out. Only the user can decide whether to send it again. */
  mayHaveArrived?: boolean
  /** Matching records that the service already has. One of them may have been created by this write. */
  found?: readonly Record<string, unknown>[]
  /**
   * The create was sent without a clear answer. Before it is sent again, the service's list is checked for the record.
   */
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

/** "/api/v1/access-roles" → "Access Roles" */
export function moduleLabelFromPath(path: string): string {
  const pieces = path.split('/').filter(Boolean)
  return (pieces[2] ?? pieces.at(-1) ?? 'Admin').split('-').map(sentenceCase).join(' ')
}

/** Returns a filter for the items of the given app (all apps when undefined) that the given user may send. */
export function ownedBy(app: string | undefined, userId: string | null) {
  return (item: OfflineQueueItem) =>
    (app === undefined || (item.app ?? 'admin') === app) && (item.userId === undefined || item.userId === userId)
}
