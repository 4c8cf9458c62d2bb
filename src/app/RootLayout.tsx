import { useMatches } from '@tanstack/react-router'
import { Suspense } from 'react'
import { AuthProvider, useAuth } from '../core/auth/AuthProvider.tsx'
import { isNativeShell } from '../core/platform.ts'
import { lazyPage } from '../shell/lazyPage.tsx'
import { TextScaleProvider } from '../shell/textSize.tsx'
import { ToastProvider } from '../shell/toast/ToastProvider.tsx'
import { RouteGuard } from './RouteGuard.tsx'
import { UserSession } from './signedInParts.ts'
import { WaitingScreen } from './WaitingScreen.tsx'

/** Stays for the whole run. */
export function RootLayout() {
  return (
    <>
      <PageTitle />
      <Suspense>{isNativeShell() && <NativeShell />}</Suspense>
      <AuthProvider>
        <TextScaleProvider>
          <PagesOfUser />
        </TextScaleProvider>
      </AuthProvider>
    </>
  )
}

const NativeShell = lazyPage(() => import('../shell/nativeShell.tsx'))

/** The deepest page that has a title names the document. */
function PageTitle() {
  const title = useMatches({
    select: (matches) => matches.flatMap(({ meta }) => meta).findLast((tag) => tag?.title)?.title,
  })
  return title && <title>{title}</title>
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
