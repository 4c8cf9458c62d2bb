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
 * Functions that build the whole body of a queued write just before it is sent. The service replaces these lists and
 * settings as a whole, but the queue stores only what the user has changed. A certificate may first need its template
 * to be created, and students may have been promoted by others meanwhile.
 */
const COMPLETIONS: Completions = {
  withChoicesOfOthers: async () => withChoicesOfOthers,
  withCurrentSeats: async () => (await import('../academics/promotion/promotionWrites.ts')).withCurrentSeats,
  withLedgerTemplate: async () => (await import('../documents/certificates/ledgerTemplates.ts')).withLedgerTemplate,
  withMarksOfOthers: async () => (await import('../attendance/registers/attendanceWrites.ts')).withMarksOfOthers,
  withOpenEnrollments: async () => (await import('../academics/graduation/graduationWrites.ts')).withOpenEnrollments,
  withRolesOfOthers: async () => (await import('../data/administration/memberships.ts')).withRolesOfOthers,
  withWholeDay: async () => (await import('../attendance/staff/staffDayWrites.ts')).withWholeDay,
  withWholeRole: async () => (await import('../data/administration/accessRoles.ts')).withWholeRole,
  withWholeScores: async () => (await import('../assessment/marks/marksWrites.ts')).withWholeScores,
  withWholeSettings: async () => withWholeSettings,
}

const sendWaiting = (item: OfflineQueueItem) => flushAdminApiQueueItem(item, COMPLETIONS)

export function OfflineFlushRegistration() {
  const userId = useAuth().user?.id
  const client = useQueryClient()
  useEffect(() => registerOfflineFlushHandler('admin', sendWaiting), [])
  // Send the waiting writes of the user who has just signed in.
  useEffect(() => {
    if (userId) resumeOfflineSync('admin')
  }, [userId])

  // After queued writes were sent, refetch all queries, because screens still show the records as they were before.
  // Refetch the queries of all institutes, because tabs may show different ones. Refetch also after a refused write,
  // because a colleague may have changed the record.
  useEffect(() => {
    const syncStamp = () => `${getLastOfflineSyncAt()} ${countFailedOfflineWrites('admin')}`
    let seen = syncStamp()
    return subscribeOfflineSync(() => {
      const latest = syncStamp()
      if (latest === seen) return
      seen = latest
      invalidateAdminCache('admin:')
      void client.invalidateQueries({ queryKey: adminScopePrefix() })
    })
  }, [client])

  // When another tab adds a write to the queue, refetch too, so that its waiting values are shown here. That tab's own
  // refresh message may arrive before the queue has changed.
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
