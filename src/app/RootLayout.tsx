import { HeadContent, useRouteContext } from '@tanstack/react-router'
import { AuthProvider } from '../core/auth/AuthProvider.tsx'
import { NativeShellSetup } from '../shell/nativeShell.tsx'
import { OfflineSyncShell } from '../shell/offline/OfflineSyncShell.tsx'
import { TextScaleProvider } from '../shell/textSize.tsx'
import { ToastProvider } from '../shell/toast/ToastProvider.tsx'
import { BackgroundServices } from './BackgroundServices.tsx'
import { OfflineFlushRegistration } from './OfflineFlushRegistration.tsx'
import { PersistedQueryProvider } from './PersistedQueryProvider.tsx'
import { RouteGuard } from './RouteGuard.tsx'

/** Stays for the whole run. What a change of user must renew stands inside the query provider. */
export function RootLayout() {
  const { queryClient } = useRouteContext({ from: '__root__' })
  return (
    <>
      <HeadContent />
      <NativeShellSetup />
      <AuthProvider>
        <PersistedQueryProvider client={queryClient}>
          <ToastProvider>
            <OfflineSyncShell app="admin" topStatus={false} className="tv-root">
              {/* A child of the shell: its replay handler must be there before the shell starts to sync. */}
              <OfflineFlushRegistration />
              <TextScaleProvider>
                <BackgroundServices />
                <RouteGuard />
              </TextScaleProvider>
            </OfflineSyncShell>
          </ToastProvider>
        </PersistedQueryProvider>
      </AuthProvider>
    </>
  )
}
