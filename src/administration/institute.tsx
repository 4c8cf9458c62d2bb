import { Navigate } from '@tanstack/react-router'

/** Redirects to the settings, because their first tab is the institute's profile. */
function InstitutePage() {
  return <Navigate to="/settings" replace />
}

export { InstitutePage as component }
