import { vi } from 'vitest'
import type { openFakeBrowser } from './fakeBrowser.ts'

/** Signs in with a session that the REST client accepts. */
export function signIn(browser: ReturnType<typeof openFakeBrowser>) {
  browser.signIn('asha')
  const session = { access_token: 'token', refresh_token: 'token', expires_at: Date.now() / 1000 + 36_000 }
  browser.storage.setItem('tavrin.admin.supabase.auth.v1', JSON.stringify(session))
}

/** Opens a tab of the application without its screens, only REST client and offline queue. */
export async function openTab() {
  vi.resetModules()
  // Load this first: it is imported on demand, and fake timers do not wait for imports.
  await import('../auth/hostedClient.ts')
  const { flushAdminApiQueueItem } = await import('../offline/replay.ts')
  const { getAdminApiClient } = await import('../api/admin.ts')
  const { unqueuedApiClient } = await import('../api/unqueued.ts')
  const tab = {
    ...(await import('../offline/queue.ts')),
    ...(await import('../offline/deliver.ts')),
    ...(await import('../offline/autoSync.ts')),
    ...(await import('../offline/syncStatus.ts')),
  }
  tab.registerOfflineFlushHandler('admin', flushAdminApiQueueItem)
  tab.startOfflineAutoSync('admin')
  return {
    ...tab,
    api: getAdminApiClient(),
    unqueued: unqueuedApiClient(),
    waiting: () =>
      tab.getOfflineSyncSnapshot('admin').items.map(({ payload, status }) => [payload.method, payload.body, status]),
  }
}
