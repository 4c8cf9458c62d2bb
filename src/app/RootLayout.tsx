import { HeadContent } from '@tanstack/react-router'
import { Suspense } from 'react'
import { AuthProvider, useAuth } from '../core/auth/AuthProvider.tsx'
import { AnalyticsBootstrap } from '../core/telemetry/AnalyticsBootstrap.tsx'
import { NativeShellSetup } from '../shell/nativeShell.tsx'
import { TextScaleProvider } from '../shell/textSize.tsx'
import { ToastProvider } from '../shell/toast/ToastProvider.tsx'
import { RouteGuard } from './RouteGuard.tsx'
import { UserSession } from './signedInParts.ts'
import { WaitingScreen } from './WaitingScreen.tsx'

/** Stays for the whole run. */
export function RootLayout() {
  return (
    <>
      <HeadContent />
      <NativeShellSetup />
      <AnalyticsBootstrap enabled />
      <AuthProvider>
        <TextScaleProvider>
          <PagesOfUser />
        </TextScaleProvider>
      </AuthProvider>
    </>
  )
}

/** A change of user renews everything in here, so that nobody sees what another one left. */
function PagesOfUser() {
  const userId = useAuth().user?.id.trim()
  return (
    <ToastProvider key={userId}>
      {userId ? (
        <Suspense fallback={<WaitingScreen />}>
          <UserSession userId={userId}>
            <RouteGuard />
          </UserSession>
        </Suspense>
      ) : (
        <div className="tv-root">
          <RouteGuard />
        </div>
      )}
    </ToastProvider>
  )
}
