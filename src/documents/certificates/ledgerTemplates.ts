import { getServiceClient } from '../../core/api/admin.ts'
import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion } from '../../core/api/write.ts'
import { withTabLock } from '../../core/tabLock.ts'
import { listDocumentTemplates } from '../../data/documents/documentTemplates.ts'
import { createDocumentTemplate } from '../templateWrites.ts'

const LEDGER_TEMPLATE_TAG = 'korvo-hybrid-ledger'
const LEDGER_TEMPLATE_DESCRIPTION_PREFIX = 'Korvo-linked template'

/** The design's details in a new ledger entry. */
interface NamedDesign {
  institute_id: Uuid
  title: string
  category: string
  template_version: number
}

/** Template ids already looked up by this page, keyed by institute and design name. */
const known = new Map<string, Promise<Uuid>>()

const plain = (name: string) => name.trim().toLowerCase()

/**
 * Adds the service's template id, which every ledger entry needs. Finds a template with the design's name, or creates
 * one. Runs just before sending, because the lookup needs the network.
 */
export const withLedgerTemplate: Completion = async ({ body }) => {
  const design = body as NamedDesign
  const { template_version: _, ...record } = design
  const key = `${record.institute_id}::${plain(record.title)}`
  // Two tabs at once would each make a template for the same design.
  const template = known.get(key) ?? withTabLock('certificate-ledger', () => findOrMake(design))
  known.set(key, template)
  try {
    return { ...record, template_id: await template }
  } catch (error) {
    known.delete(key)
    throw error
  }
}

/** Clears the cached ids, because a template may have been deleted since. */
export const forgetLedgerTemplates = () => known.clear()

async function findOrMake(design: NamedDesign): Promise<Uuid> {
  const { institute_id: instituteId, title, category, template_version } = design
  const client = getServiceClient()
  const active = await listDocumentTemplates({ instituteId, type: 'certificate', status: 'active' }, client)
  const named = active.filter(({ name }) => plain(name) === plain(title))
  const linked = LEDGER_TEMPLATE_DESCRIPTION_PREFIX.toLowerCase()
  const found =
    named.find(({ tags }) => tags?.includes(LEDGER_TEMPLATE_TAG)) ??
    named.find(({ description }) => description?.toLowerCase().includes(linked)) ??
    named[0]
  if (found) return found.id
  const template = await createDocumentTemplate(
    {
      instituteId,
      type: 'certificate',
      name: title,
      category,
      source: 'custom',
      previewAspect: 'a4',
      layoutMode: 'visual',
      activateNow: true,
      tags: [LEDGER_TEMPLATE_TAG],
      description: `${LEDGER_TEMPLATE_DESCRIPTION_PREFIX} v${template_version} (ledger metadata only; PPTX stays local)`,
    },
    unqueuedApiClient(client),
  )
  return template.id
}
