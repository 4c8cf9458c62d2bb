import { Navigate } from '@tanstack/react-router'

/** The institute's profile is the first tab of the settings. */
function InstitutePage() {
  return <Navigate to="/settings" replace />
}

export { InstitutePage as component }
