import { useMatches } from '@tanstack/react-router'
import { Suspense, useDeferredValue } from 'react'
import { AuthProvider, useAuth } from '../core/auth/AuthProvider.tsx'
import { isNativeShell } from '../core/platform.ts'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { UserSession } from './signedInParts.ts'
import { VisitorGuard } from './VisitorGuard.tsx'
import { WaitingScreen } from './WaitingScreen.tsx'

/** The root of all pages. It is never unmounted. */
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

const NativeShell = lazyPage(() => import('../shell/phone/nativeShell.tsx'))

/** Sets the document title to that of the deepest route that has one. */
function PageTitle() {
  const title = useMatches({
    select: (matches) => matches.flatMap(({ meta }) => meta).findLast((tag) => tag?.title)?.title,
  })
  // Deferred until the page is rendered, because browsers are slow to change a title.
  const shown = useDeferredValue(title)
  return shown && <title>{shown}</title>
}

/** The `key` remounts everything when the user changes, so that nothing of the last user remains. */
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
