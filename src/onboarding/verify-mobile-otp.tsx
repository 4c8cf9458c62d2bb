import { Navigate } from '@tanstack/react-router'

/** Older mails link here. What the page did is now part of the registration. */
function VerifyMobileOtpPage() {
  return <Navigate to="/pending-verification" replace />
}

export { VerifyMobileOtpPage as component }
