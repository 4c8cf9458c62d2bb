import { getSupabaseAccessToken, tryRefreshSupabaseSession } from '../auth/hostedSession.ts'
import { pageUserId, sessionUserId } from '../auth/pageUser.ts'
import { moduleLabelFromPath, queueOpForMethod } from '../offline/items.ts'
import { enqueueOfflineWrite } from '../offline/queue.ts'
import { readOfflineSyncMeta } from '../offline/storedQueue.ts'
import { sendInOrder } from '../offline/turns.ts'
import { showWaitingChanges } from '../offline/waitingClient.ts'
import { subjectOfWrite } from '../offline/waitingNames.ts'
import { isDeviceOnline } from '../online.ts'
import { readApiBaseUrl } from '../settings.ts'
import { type ApiClient, createApiClient, type DuplicateHandler, type OfflineWrite } from './client.ts'

let service: ApiClient | null = null
let client: ApiClient | null = null
let sessionGeneration = 0
let session = new AbortController()
let unauthorizedHandler: (() => void) | null = null
let forbiddenHandler: (() => void) | null = null
let duplicateHandler: DuplicateHandler | null = null

/**
 * REST client whose reads return only what the service has now, without the changes that wait to be sent. For writes
 * that are built from the service's current data.
 */
export function getServiceClient(): ApiClient {
  service ??= createApiClient({
    getBaseUrl: readApiBaseUrl,
    getAccessToken: getSupabaseAccessToken,
    tryRefreshSession: tryRefreshSupabaseSession,
    getSessionGeneration: () => sessionGeneration,
    getSessionUserId: sessionUserId,
    getPageUserId: pageUserId,
    getSessionSignal: () => session.signal,
    onUnauthorized: () => unauthorizedHandler?.(),
    onForbidden: () => forbiddenHandler?.(),
    getDuplicateHandler: () => duplicateHandler,
    isOnline: isDeviceOnline,
    queueOfflineWrite: async (write) => queueAdminWrite(write),
    syncsByItself: () => readOfflineSyncMeta().autoSync,
    sendInOrder,
  })
  return service
}

/** The REST client for all screens. Its reads include changes that wait to be sent. */
export function getAdminApiClient(): ApiClient {
  client ??= showWaitingChanges(getServiceClient())
  return client
}

/** Starts a new session generation: a 401 for an earlier request no longer ends the session. */
export function bumpSessionGeneration(): number {
  sessionGeneration += 1
  return sessionGeneration
}

/** Ends all reads that are still on their way, because the session is over. */
export function abandonReads(): void {
  session.abort()
  session = new AbortController()
}

/** Sets what happens when the service no longer accepts the session. */
export function setUnauthorizedHandler(handler: (() => void) | null): void {
  unauthorizedHandler = handler
}

/** Sets what happens after a 403, when a screen has offered something that the user may not do. */
export function setForbiddenHandler(handler: (() => void) | null): void {
  forbiddenHandler = handler
}

/** Sets what happens when the service has created a record twice. */
export function setDuplicateHandler(handler: DuplicateHandler | null): void {
  duplicateHandler = handler
}

/**
 * Adds a write to the offline queue. Synchronous, so that it also works while the page is closing. Throws when the
 * write cannot be stored.
 */
export function queueAdminWrite({ userId, mayHaveArrived, attempt, found, ...write }: OfflineWrite) {
  const { path, body } = write
  const method = write.method.toUpperCase()
  return enqueueOfflineWrite({
    app: 'admin',
    op: queueOpForMethod(method),
    module: moduleLabelFromPath(path),
    label: `${method} ${path}`,
    payload: { kind: 'admin-api', ...write, method, body: body ?? null },
    subject: subjectOfWrite(path, body),
    userId,
    mayHaveArrived,
    attempt,
    found,
  })
}
