import { RouterProvider } from '@tanstack/react-router'
import { StrictMode, startTransition } from 'react'
import { createRoot } from 'react-dom/client'
import { readStoredApiUser } from '../core/auth/session.ts'
import { applyTextScale } from '../shell/textScale.ts'
import { applyStoredTheme } from '../shell/theme.ts'
import { startPageData } from './pageData.ts'
import { createAdminRouter } from './router.ts'
import { loadSignedInParts } from './signedInParts.ts'

function mountAdminApp() {
  const container = document.getElementById('app')
  if (!container) throw new Error('The page has no element "app"')
  applyStoredTheme()
  applyTextScale()
  // The router would ask for them as well, but only after its first drawing.
  startPageData({ location: { pathname: location.pathname, searchStr: location.search } })
  // A failure shows when they are drawn.
  if (readStoredApiUser()) loadSignedInParts().catch(() => {})
  const router = createAdminRouter()
  startTransition(() => {
    createRoot(container).render(
      <StrictMode>
        <RouterProvider router={router} />
      </StrictMode>,
    )
  })
}

mountAdminApp()
