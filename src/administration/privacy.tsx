/*
 * Shows the admin privacy policy as a legal document with a link back to sign-up.
 */
import { LegalDocumentPage } from './legal/LegalDocumentPage.tsx'
import { ADMIN_PRIVACY_DOCUMENT } from './legal/privacy.ts'

function PrivacyPolicyPage() {
  return <LegalDocumentPage document={ADMIN_PRIVACY_DOCUMENT} backTo="/signup" backLabel="Back to sign up" />
}

export { PrivacyPolicyPage as component }
