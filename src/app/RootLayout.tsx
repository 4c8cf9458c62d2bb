import { useMatches } from '@tanstack/react-router'
import { Suspense, useDeferredValue } from 'react'
import { AuthProvider, useAuth } from '../core/auth/AuthProvider.tsx'
import { isNativeShell } from '../core/platform.ts'
import { lazyPage } from '../shell/lazyPage.tsx'
import { UserSession } from './signedInParts.ts'
import { VisitorGuard } from './VisitorGuard.tsx'
import { WaitingScreen } from './WaitingScreen.tsx'

/** Stays for the whole run. */
export function RootLayout() {
  return (
    <>
      <PageTitle />
      <Suspense>{isNativeShell() && <NativeShell />}</Suspense>
      <AuthProvider>
        <PagesOfUser />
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
  // After the page: browsers take their time over a title.
  const shown = useDeferredValue(title)
  return shown && <title>{shown}</title>
}

/** A change of user renews everything in here, so that nobody sees what another one left. */
function PagesOfUser() {
  const userId = useAuth().user?.id.trim()
  if (!userId) {
    return (
      <div className="tv-root">
        <VisitorGuard />
      </div>
    )
  }
  return (
    <Suspense fallback={<WaitingScreen />}>
      <UserSession key={userId} userId={userId} />
    </Suspense>
  )
}
