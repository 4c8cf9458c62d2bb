import { type ReactNode, useEffect } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { followSession, patchAuthenticatedUser } from '../core/auth/authState.ts'
import { useInstituteRegistrationStatus } from '../core/auth/useInstituteRegistrationStatus.ts'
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
  const { user } = useAuth()
  useEffect(followSession, [])
  // Staff wait for no registration. Asking for theirs would cost each start a request that finds nothing.
  const applicant = user?.isVerified === false ? user : null
  useInstituteRegistrationStatus(applicant, { onActivated: patchAuthenticatedUser })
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
