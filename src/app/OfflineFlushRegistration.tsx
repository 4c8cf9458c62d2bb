import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { readActiveInstituteId } from '../core/institute/activeInstitute.ts'
import { resumeOfflineSync } from '../core/offline/autoSync.ts'
import { registerOfflineFlushHandler } from '../core/offline/flush.ts'
import { flushAdminApiQueueItem } from '../core/offline/replay.ts'
import { getLastOfflineSyncAt, subscribeOfflineSync } from '../core/offline/syncStatus.ts'
import { invalidateAdminInstituteQueries } from '../core/query/invalidate.ts'
import { invalidateAdminInstituteCache } from '../core/query/memoryCache.ts'

export function OfflineFlushRegistration() {
  const userId = useAuth().user?.id
  const client = useQueryClient()
  useEffect(() => registerOfflineFlushHandler('admin', flushAdminApiQueueItem), [])
  // Writes wait for their own user, who has perhaps just signed in.
  useEffect(() => {
    if (userId) resumeOfflineSync('admin')
  }, [userId])

  // Until now the screens show the records as they were before the writes that waited, in every tab.
  useEffect(() => {
    let seen = getLastOfflineSyncAt()
    return subscribeOfflineSync(() => {
      const latest = getLastOfflineSyncAt()
      const instituteId = readActiveInstituteId()
      if (latest === seen || !instituteId) return
      seen = latest
      invalidateAdminInstituteCache(instituteId)
      void invalidateAdminInstituteQueries(client, instituteId)
    })
  }, [client])
  return null
}
