/*
 * Shows the cookie policy in the shared legal page, with a link back to sign-up.
 */
import { COOKIE_POLICY_DOCUMENT } from './legal/cookies.ts'
import { LegalDocumentPage } from './legal/LegalDocumentPage.tsx'

function CookiePolicyPage() {
  return <LegalDocumentPage document={COOKIE_POLICY_DOCUMENT} backTo="/signup" backLabel="Back to sign up" />
}

export { CookiePolicyPage as component }
