import { useEffect } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { resumeOfflineSync } from '../core/offline/autoSync.ts'
import { registerOfflineFlushHandler } from '../core/offline/flush.ts'
import { flushAdminApiQueueItem } from '../core/offline/replay.ts'

export function OfflineFlushRegistration() {
  const userId = useAuth().user?.id
  useEffect(() => registerOfflineFlushHandler('admin', flushAdminApiQueueItem), [])
  // Writes wait for their own user, who has perhaps just signed in.
  useEffect(() => {
    if (userId) resumeOfflineSync('admin')
  }, [userId])
  return null
}
