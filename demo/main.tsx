/*
 * Renders the router from `createPreview` into the page's `app` element, with toasts available
 * around it.
 */
import { RouterProvider } from '@tanstack/react-router'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import '../src/app/styles.css'
import '../src/app/signed-in.css'
import { createPreview } from '../src/demo/createPreview.ts'
import { applyTextScale } from '../src/shell/appearance/textScale.ts'
import { applyStoredTheme } from '../src/shell/appearance/theme.ts'
import { ToastProvider } from '../src/shell/toast/ToastProvider.tsx'

// Theme and text scale come before the first render, so that the views do not appear without them.
applyStoredTheme()
applyTextScale()
createRoot(document.getElementById('app')!).render(
  <StrictMode>
    <ToastProvider>
      <RouterProvider router={createPreview() as never} />
    </ToastProvider>
  </StrictMode>,
)
