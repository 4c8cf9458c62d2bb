import { LegalDocumentPage } from './legal/LegalDocumentPage.tsx'
import { ADMIN_TERMS_DOCUMENT } from './legal/terms.ts'

function TermsPage() {
  return <LegalDocumentPage document={ADMIN_TERMS_DOCUMENT} backTo="/signup" backLabel="Back to sign up" />
}

export { TermsPage as component }
