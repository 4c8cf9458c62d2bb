import type { ReactNode } from 'react'
import { NotificationServices } from '../notifications/NotificationServices.tsx'
import { OfflineSyncShell } from '../shell/offline/OfflineSyncShell.tsx'
import { OfflineFlushRegistration } from './OfflineFlushRegistration.tsx'
import { PersistedQueryProvider } from './PersistedQueryProvider.tsx'
import './signed-in.css'

interface UserSessionProps {
  userId: string
  children: ReactNode
}

/** What works for one signed-in user beside the pages, so that a change of page never restarts it. */
function UserSession({ userId, children }: UserSessionProps) {
  return (
    <PersistedQueryProvider userId={userId}>
      <OfflineSyncShell app="admin" topStatus={false} className="tv-root">
        {/* A child of the shell: its replay handler must be there before the shell starts to sync. */}
        <OfflineFlushRegistration />
        <NotificationServices />
        {children}
      </OfflineSyncShell>
    </PersistedQueryProvider>
  )
}

export { UserSession as component }
