import { Navigate } from '@tanstack/react-router'

/** Kept for links in older emails. This step is now part of the registration. */
function VerifyMobileOtpPage() {
  return <Navigate to="/pending-verification" replace />
}

export { VerifyMobileOtpPage as component }
