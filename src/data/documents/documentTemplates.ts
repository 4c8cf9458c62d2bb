import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

export type DocumentTemplateKind = 'document' | 'report' | 'certificate'
export type DocumentTemplateStatus = 'draft' | 'active' | 'archived'

interface DocumentBlock {
  id: string
  type: string
  [field: string]: unknown
}

export interface DocumentTemplateDto {
  id: Uuid
  instituteId: Uuid
  name: string
  type: DocumentTemplateKind
  /** "official", or for certificates also a kind such as "sports_winner". */
  category: string | null
  /** "custom" when the certificates page made it, else "institute". */
  source: string
  status: DocumentTemplateStatus
  tags: string[]
  /** From 1. */
  version: number
  description: string | null
  blocks: DocumentBlock[]
  /** "a4" */
  previewAspect: string | null
  /** "visual" */
  layoutMode: string | null
  visualTheme: string | null
  visualFields: Record<string, unknown> | null
  createdAt: IsoTime
  updatedAt: IsoTime
}

export interface DocumentTemplateItem {
  id: Uuid
  name: string
  kind: DocumentTemplateKind
  categoryId: string
  source: string
  status: DocumentTemplateStatus
  tags: string[]
  version: number
  updatedAt: string
  createdAt: string
  description: string
  blocks: DocumentBlock[]
  previewAspect: string | null
  layoutMode: string | null
  visualTheme?: string
  visualFields?: Record<string, unknown>
}

export async function listDocumentTemplates(
  { instituteId, type, status }: { instituteId: Uuid; type?: DocumentTemplateKind; status?: DocumentTemplateStatus },
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<DocumentTemplateDto[]>(withQuery('/api/v1/documents/templates', { institute_id, type, status }))
}

const listOrNone = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

const isBlock = (value: unknown): value is DocumentBlock =>
  typeof value === 'object' &&
  value !== null &&
  'id' in value &&
  typeof value.id === 'string' &&
  'type' in value &&
  typeof value.type === 'string'

function documentTemplateDtoToItem(template: DocumentTemplateDto): DocumentTemplateItem {
  const { visualTheme, visualFields } = template
  return {
    id: template.id,
    name: template.name ?? '',
    kind: template.type,
    categoryId: template.category?.trim() || 'uncategorized',
    source: template.source,
    status: template.status,
    tags: listOrNone(template.tags).filter((tag) => typeof tag === 'string'),
    version: template.version,
    updatedAt: formatShortDate(template.updatedAt),
    createdAt: formatShortDate(template.createdAt),
    description: template.description?.trim() ?? '',
    blocks: listOrNone(template.blocks).filter(isBlock),
    previewAspect: template.previewAspect,
    layoutMode: template.layoutMode,
    visualTheme: visualTheme || undefined,
    visualFields: typeof visualFields === 'object' && visualFields !== null ? visualFields : undefined,
  }
}

export function documentTemplateDtosToItems(templates: DocumentTemplateDto[]): DocumentTemplateItem[] {
  return requireList(templates, 'Documents templates').map(documentTemplateDtoToItem)
}

export async function loadDocumentTemplates(instituteId: Uuid | null): Promise<AdminListResult<DocumentTemplateItem>> {
  return loadMappedList(
    instituteId,
    (id) => listDocumentTemplates({ instituteId: id }),
    documentTemplateDtosToItems,
    'Failed to load document templates',
  )
}

export const documentTemplatesQuery = instituteQuery(
  (id) => adminQueryKeys.documents(id, 'templates'),
  loadDocumentTemplates,
)
export const useDocumentTemplatesQuery = adminQueryHook(documentTemplatesQuery)
