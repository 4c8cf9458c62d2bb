import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { withChoicesOfOthers } from '../core/api/choices.ts'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { withWholeSettings } from '../core/institute/records.ts'
import { resumeOfflineSync } from '../core/offline/autoSync.ts'
import { registerOfflineFlushHandler } from '../core/offline/deliver.ts'
import type { OfflineQueueItem } from '../core/offline/items.ts'
import { type Completions, flushAdminApiQueueItem } from '../core/offline/replay.ts'
import { isQueueKey } from '../core/offline/storedQueue.ts'
import { countFailedOfflineWrites, getLastOfflineSyncAt, subscribeOfflineSync } from '../core/offline/syncStatus.ts'
import { adminScopePrefix } from '../core/query/keys.ts'
import { invalidateAdminCache } from '../core/query/memoryCache.ts'

/**
 * The service takes these lists and settings whole, while the queue keeps what was changed in them. A certificate needs a
 * template that perhaps does not exist yet.
 */
const COMPLETIONS: Completions = [
  [
    /^PATCH .*\/attendance\/registers\/[^/]+$/,
    async () => (await import('../attendance/registers/attendanceWrites.ts')).withMarksOfOthers,
  ],
  [/^PUT .*\/staff-attendance\/day$/, async () => (await import('../attendance/staff/staffDayWrites.ts')).withWholeDay],
  [
    /^PATCH .*\/marks\/entries\/[^/]+$/,
    async () => (await import('../assessment/marks/marksWrites.ts')).withWholeScores,
  ],
  [/^PATCH .*\/institutes\/[^/]+\/settings$/, async () => withWholeSettings],
  [
    /^POST .*\/certificates$/,
    async () => (await import('../documents/certificates/ledgerTemplates.ts')).withLedgerTemplate,
  ],
  [/^PATCH .*\/access-roles\/[^/]+$/, async () => (await import('../data/accessRoles.ts')).withWholeRole],
  [/^PATCH .*\/memberships\/[^/]+$/, async () => (await import('../data/memberships.ts')).withRolesOfOthers],
  [/^(PATCH .*\/(teachers|subjects)\/[^/]+|PUT .*\/transport\/settings\?.*)$/, async () => withChoicesOfOthers],
]

const sendWaiting = (item: OfflineQueueItem) => flushAdminApiQueueItem(item, COMPLETIONS)

export function OfflineFlushRegistration() {
  const userId = useAuth().user?.id
  const client = useQueryClient()
  useEffect(() => registerOfflineFlushHandler('admin', sendWaiting), [])
  // Writes wait for their own user, who has perhaps just signed in.
  useEffect(() => {
    if (userId) resumeOfflineSync('admin')
  }, [userId])

  // Until now the screens show the records as they were before the writes that waited, in every tab. Tabs may be in
  // different institutes. A refused write tells that somebody else has changed the record.
  useEffect(() => {
    const news = () => `${getLastOfflineSyncAt()} ${countFailedOfflineWrites('admin')}`
    let seen = news()
    return subscribeOfflineSync(() => {
      const latest = news()
      if (latest === seen) return
      seen = latest
      invalidateAdminCache('admin:')
      void client.invalidateQueries({ queryKey: adminScopePrefix() })
    })
  }, [client])

  // What another tab has put into the queue shows here too. Its other news may come before the queue is seen to change.
  useEffect(() => {
    const follow = ({ key, oldValue }: StorageEvent) => {
      if (!key || !isQueueKey(key) || oldValue !== null) return
      void client.invalidateQueries({ queryKey: adminScopePrefix() })
    }
    window.addEventListener('storage', follow)
    return () => window.removeEventListener('storage', follow)
  }, [client])
  return null
}
