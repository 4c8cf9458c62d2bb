import { ApiClientError, isConflictError } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { getAdminQueryClient } from '../../core/query/sharedClient.ts'
import { withTabLock } from '../../core/tabLock.ts'
import {
  type DocumentTemplateItem,
  documentTemplatesQuery,
  listDocumentTemplates,
} from '../../data/documentTemplates.ts'
import { createDocumentTemplate } from '../templateWrites.ts'
import { createCertificateRecord } from './certificateWrites.ts'
import type { IssuedCertificateRecord } from './numbering.ts'

const LEDGER_TEMPLATE_TAG = 'korvo-hybrid-ledger'
const LEDGER_TEMPLATE_DESCRIPTION_PREFIX = 'Korvo-linked template'

/** The templates that the ledger's records name, as far as this page has needed them. */
const known = new Map<string, Uuid>()

type NamedTemplate = Pick<IssuedCertificateRecord, 'templateName' | 'templateVersion' | 'categoryName'>

const plain = (name: string) => name.trim().toLowerCase()

/** Each record of the ledger belongs to a template of the service. One bears the name of the design, or is made now. */
async function noteInLedger(instituteId: Uuid, record: IssuedCertificateRecord): Promise<void> {
  const key = `${instituteId}::${plain(record.templateName)}`
  const knownId = known.get(key)
  const templateId = knownId ?? (await findTemplate(instituteId, record)) ?? (await createTemplate(instituteId, record))
  known.set(key, templateId)
  try {
    await createCertificateRecord({ instituteId, templateId, record })
  } catch (error) {
    if (!knownId || !isRefused(error)) throw error
    // Somebody may have deleted the template since.
    known.delete(key)
    await noteInLedger(instituteId, record)
  }
}

const isRefused = (error: unknown) => error instanceof ApiClientError && [400, 404, 422].includes(error.status)

async function findTemplate(instituteId: Uuid, { templateName }: NamedTemplate) {
  const active = await listDocumentTemplates({ instituteId, type: 'certificate', status: 'active' }).catch(
    (error: unknown) => templatesOnDevice(instituteId, error),
  )
  const named = active.filter(({ name }) => plain(name) === plain(templateName))
  const linked = LEDGER_TEMPLATE_DESCRIPTION_PREFIX.toLowerCase()
  const found =
    named.find(({ tags }) => tags?.includes(LEDGER_TEMPLATE_TAG)) ??
    named.find(({ description }) => description?.toLowerCase().includes(linked)) ??
    named[0]
  return found?.id
}

/** Without network, the record can wait on the device only if it knows its template. */
function templatesOnDevice(instituteId: Uuid, error: unknown): DocumentTemplateItem[] {
  const { queryKey } = documentTemplatesQuery(instituteId)
  const listed = getAdminQueryClient()?.getQueryData<{ items: DocumentTemplateItem[] }>(queryKey)
  const active = listed?.items.filter(({ kind, status }) => kind === 'certificate' && status === 'active')
  if (!active) throw error
  return active
}

async function createTemplate(instituteId: Uuid, { templateName, templateVersion, categoryName }: NamedTemplate) {
  const { id } = await createDocumentTemplate({
    instituteId,
    type: 'certificate',
    name: templateName,
    category: categoryName,
    source: 'custom',
    previewAspect: 'a4',
    layoutMode: 'visual',
    activateNow: true,
    tags: [LEDGER_TEMPLATE_TAG],
    description: `${LEDGER_TEMPLATE_DESCRIPTION_PREFIX} v${templateVersion} (ledger metadata only; PPTX stays local)`,
  })
  return id
}

const isNumberTaken = (error: unknown) =>
  isConflictError(error) && error instanceof Error && /already issued/i.test(error.message)

/**
 * Notes certificates in the service's ledger, in the order of their numbers. Never rejects. Answers with those whose
 * number belongs to somebody else: a colleague has issued at the same moment.
 */
export async function syncIssuedCertificatesToLedger(
  instituteId: Uuid,
  records: readonly IssuedCertificateRecord[],
): Promise<IssuedCertificateRecord[]> {
  const refused: IssuedCertificateRecord[] = []
  // What the service does not know, a colleague may give again: the browser asks whoever closes the window meanwhile.
  const askBefore = (leaving: Event) => leaving.preventDefault()
  globalThis.addEventListener?.('beforeunload', askBefore)
  // Two tabs at once would each make a template for the same design.
  await withTabLock('certificate-ledger', async () => {
    for (const record of records) {
      try {
        await noteInLedger(instituteId, record)
      } catch (error) {
        if (isNumberTaken(error)) refused.push(record)
      }
    }
  })
  globalThis.removeEventListener?.('beforeunload', askBefore)
  return refused
}
