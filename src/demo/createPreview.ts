import { createRootRoute, createRoute, createRouter, type RouterHistory } from '@tanstack/react-router'
import { changeAuthState } from '../core/auth/authStore.ts'
import type { AuthUser } from '../core/auth/session.ts'
import { fillDevice } from './fillDevice.ts'
import { PreviewPage } from './PreviewPage.tsx'

/** An administrator, because principals may not send reminders to teachers. */
const OFFICE: AuthUser = {
  id: 'demo-office',
  email: 'office@school.example',
  name: 'Demo Office',
  initials: 'DO',
  role: 'it_admin',
  title: 'Administrator',
  instituteId: '',
  instituteName: 'Tavrin Demo School',
  isVerified: true,
  mfaEnabled: false,
  createdAt: '',
  lastLoginAt: '',
}

/**
 * Creates a router that shows the preview page for all URLs, because the views link to pages that only the application
 * has.
 */
export function createPreview(history?: RouterHistory) {
  fillDevice()
  changeAuthState({ status: 'authenticated', user: OFFICE })
  const root = createRootRoute()
  const page = createRoute({ getParentRoute: () => root, path: '$', component: PreviewPage })
  return createRouter({ routeTree: root.addChildren([page]), history })
}
