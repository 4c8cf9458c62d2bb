import { RouterProvider } from '@tanstack/react-router'
import { StrictMode, startTransition } from 'react'
import { createRoot } from 'react-dom/client'
import { rememberLandingPage } from '../core/auth/landingPage.ts'
import { readStoredApiUser } from '../core/auth/session.ts'
import { isNativeShell } from '../core/platform.ts'
import { scheduleIdleTask } from '../core/timing/idleTask.ts'
import { applyTextScale } from '../shell/appearance/textScale.ts'
import { applyStoredTheme } from '../shell/appearance/theme.ts'
import { followPageTranslation } from './pageTranslation.ts'
import { createAdminRouter } from './router.ts'
import { loadSignedInParts } from './signedInParts.ts'
import { startPageData } from './startPageData.ts'

function mountAdminApp() {
  const container = document.getElementById('app')
  if (!container) throw new Error('The page has no element "app"')
  rememberLandingPage()
  applyStoredTheme()
  applyTextScale()
  // Start loading the page's data now. The router would also do so, but only after its first render.
  startPageData({ location: { pathname: location.pathname, searchStr: location.search } })
  // A failure is reported when these parts render.
  if (readStoredApiUser()) loadSignedInParts().catch(() => {})
  if (!('popover' in HTMLElement.prototype)) void import('../shell/olderPopovers.ts')
  followPageTranslation()
  const router = createAdminRouter()
  startTransition(() => {
    createRoot(container).render(
      <StrictMode>
        <RouterProvider router={router} />
      </StrictMode>,
    )
  })
  // On phones, load the crash reporter at once, so that it reports crashes during the start. In browsers, the console
  // shows such crashes.
  if (isNativeShell()) loadTelemetry()
  else scheduleIdleTask(loadTelemetry)
}

function loadTelemetry() {
  import('../core/telemetry/start.ts').then(
    ({ startTelemetry }) => startTelemetry(),
    () => {
      // The application works without telemetry.
    },
  )
}

mountAdminApp()
