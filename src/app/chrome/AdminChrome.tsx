import { type ReactNode, useEffect } from 'react'
import { ProductFeedbackSubmitter } from '../../administration/ProductFeedbackSubmitter.tsx'
import { useWriteBlockedReason } from '../../core/access/writes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { InstituteContextProvider } from '../../core/institute/InstituteContext.tsx'
import { isNativeShell } from '../../core/platform.ts'
import { enablePushBootstrap } from '../../core/push/pushBootstrap.ts'
import { ActiveInstituteRefetcher } from '../../core/refresh/ActiveInstituteRefetcher.tsx'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import { EmergencyAlertPoller } from '../../notifications/EmergencyAlertPoller.tsx'
import { NotificationsPoller } from '../../notifications/NotificationsPoller.tsx'
import { SetupChecklistProvider } from '../../onboarding/setup/SetupChecklistProvider.tsx'
import { useShownPath } from '../../shell/frame/routerState.ts'
import { ActiveInstituteSync } from '../../shell/institute/ActiveInstituteSync.tsx'
import { WriteGuardProvider } from '../../shell/writes/writeGuard.tsx'
import { AcademicYearLockSync } from '../AcademicYearLockSync.tsx'
import { Frame } from './Frame.tsx'
import { startProfileSharing } from './profileSharing.ts'

/** The frame and services around all signed-in pages. Public pages never load it. */
function AdminChrome() {
  // Ask only signed-in users for permission to notify. On a phone, start at once, because a push message may have
  // opened the application.
  useEffect(() => (isNativeShell() ? enablePushBootstrap() : scheduleIdleTask(enablePushBootstrap)), [])
  useEffect(startProfileSharing, [])
  return (
    <InstituteContextProvider>
      <ProductFeedbackSubmitter />
      <ActiveInstituteSync />
      <ActiveInstituteRefetcher />
      <AcademicYearLockSync />
      <EmergencyAlertPoller />
      <NotificationsPoller />
      <SetupChecklistProvider>
        <PageWriteGuard>
          <Frame />
        </PageWriteGuard>
      </SetupChecklistProvider>
    </InstituteContextProvider>
  )
}

function PageWriteGuard({ children }: { children: ReactNode }) {
  const { user } = useAuth()
  const refusal = useWriteBlockedReason(user?.accessRoleId, useShownPath())
  return <WriteGuardProvider refusal={refusal}>{children}</WriteGuardProvider>
}

export { AdminChrome as component }
