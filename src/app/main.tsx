import { RouterProvider } from '@tanstack/react-router'
import { StrictMode, startTransition } from 'react'
import { createRoot } from 'react-dom/client'
import { landOnThisPage } from '../core/auth/landingPage.ts'
import { readStoredApiUser } from '../core/auth/session.ts'
import { scheduleIdleTask } from '../core/idleTask.ts'
import { isNativeShell } from '../core/platform.ts'
import { applyTextScale } from '../shell/textScale.ts'
import { applyStoredTheme } from '../shell/theme.ts'
import { createAdminRouter } from './router.ts'
import { loadSignedInParts } from './signedInParts.ts'
import { startPageData } from './startPageData.ts'

function mountAdminApp() {
  const container = document.getElementById('app')
  if (!container) throw new Error('The page has no element "app"')
  landOnThisPage()
  applyStoredTheme()
  applyTextScale()
  // The router would ask for them as well, but only after its first drawing.
  startPageData({ location: { pathname: location.pathname, searchStr: location.search } })
  // A failure shows when they are drawn.
  if (readStoredApiUser()) loadSignedInParts().catch(() => {})
  if (!('popover' in HTMLElement.prototype)) void import('../shell/olderPopovers.ts')
  const router = createAdminRouter()
  startTransition(() => {
    createRoot(container).render(
      <StrictMode>
        <RouterProvider router={router} />
      </StrictMode>,
    )
  })
  // The phone's reporter must learn of a crash at the start, too. A browser tells of it in its console.
  if (isNativeShell()) loadTelemetry()
  else scheduleIdleTask(loadTelemetry)
}

function loadTelemetry() {
  import('../core/telemetry/start.ts').then(
    ({ startTelemetry }) => startTelemetry(),
    () => {
      // Nobody waits for it.
    },
  )
}

mountAdminApp()
