import { useEffect } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { loadHostedClient } from '../core/auth/hostedSession.ts'
import { followSession, patchAuthenticatedUser } from '../core/auth/signedInUser.ts'
import { useInstituteRegistrationStatus } from '../core/auth/useInstituteRegistrationStatus.ts'
import { PersistedQueryProvider } from '../core/query/PersistedQueryProvider.tsx'
import { scheduleIdleTask } from '../core/timing/idleTask.ts'
import { NotificationServices } from '../notifications/NotificationServices.tsx'
import { TextScaleProvider } from '../shell/appearance/textSize.tsx'
import { OfflineSyncShell } from '../shell/offline/OfflineSyncShell.tsx'
import { ToastProvider } from '../shell/toast/ToastProvider.tsx'
import { nameOfWrite } from './nameOfWrite.ts'
import { OfflineFlushRegistration } from './OfflineFlushRegistration.tsx'
import { UserGuard } from './UserGuard.tsx'
import { SessionEndNotice } from './VisitorGuard.tsx'
import './signed-in.css'

/** The pages of one signed-in user, with the services that must keep running when the page changes. */
function UserSession({ userId }: { userId: string }) {
  const { user } = useAuth()
  useEffect(followSession, [])
  // Both are needed at the end of the session, when the device may be offline.
  useEffect(
    () => scheduleIdleTask(() => void Promise.all([loadHostedClient(), SessionEndNotice.preload()]).catch(() => {})),
    [],
  )
  // Load the registration status only for applicants. For staff, this request would be needless at each start.
  const applicant = user?.isVerified === false ? user : null
  useInstituteRegistrationStatus(applicant, { onActivated: patchAuthenticatedUser })
  return (
    <TextScaleProvider>
      <ToastProvider>
        <PersistedQueryProvider userId={userId}>
          <OfflineSyncShell app="admin" nameOfWrite={nameOfWrite} topStatus={false} className="tv-root">
            {/* Must be a child of the shell: effects of children run first, so its handler is registered before the
                shell starts to sync. */}
            <OfflineFlushRegistration />
            <NotificationServices />
            <UserGuard />
          </OfflineSyncShell>
        </PersistedQueryProvider>
      </ToastProvider>
    </TextScaleProvider>
  )
}

export { UserSession as component }
