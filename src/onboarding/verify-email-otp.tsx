import { Navigate } from '@tanstack/react-router'

/** Kept for links in older emails. This step is now part of the registration. */
function VerifyEmailOtpPage() {
  return <Navigate to="/pending-verification" replace />
}

export { VerifyEmailOtpPage as component }
