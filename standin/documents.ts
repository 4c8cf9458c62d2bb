import { certificates } from './documents/certificates.ts'
import { generatedDocuments } from './documents/generated.ts'
import { templates } from './documents/templates.ts'
import type { Api } from './kit/api.ts'

/** Documents that the service makes from templates, and the ledger of certificates that devices make. */
export function documents(api: Api) {
  templates(api)
  generatedDocuments(api)
  certificates(api)
}
