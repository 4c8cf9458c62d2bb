import { getAdminApiClient } from '../../core/api/admin.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { readSetting } from '../../core/settings.ts'
import { requireList } from '../../data/loading.ts'
import type { CertificateFieldMapping, CertificateTemplate, CertificateTemplateTarget } from './catalogue.ts'

/** A design that the platform's operators keep with the service, without its file. */
interface PlatformCertificateTemplateDto {
  id: Uuid
  familyId: string
  name: string
  category: string | null
  description: string | null
  version: number
  /** "active", "archived"; any other word is a draft. */
  status: string
  createdAt: IsoTime
  updatedAt: IsoTime
  fileName: string | null
  fileByteSize: number | null
  pptxMeta: {
    format: 'pptx' | 'ppt'
    targets: CertificateTemplateTarget[]
    mappings: CertificateFieldMapping[]
  } | null
}

const isPlatformTemplateCatalogEnabled = () =>
  ['true', '1', 'on', 'yes'].includes(readSetting('VITE_KORVO_TEMPLATE_DB_CATALOG').toLowerCase())

function toTemplate(template: PlatformCertificateTemplateDto): CertificateTemplate {
  const { id, familyId, name, version, createdAt, updatedAt, pptxMeta } = template
  return {
    id,
    familyId,
    name,
    categoryId: template.category || 'uncategorized',
    description: template.description ?? '',
    version,
    status: template.status === 'active' ? 'published' : template.status === 'archived' ? 'archived' : 'draft',
    createdAt,
    updatedAt,
    file: {
      fileName: template.fileName || 'template.pptx',
      format: pptxMeta?.format === 'ppt' ? 'ppt' : 'pptx',
      sizeBytes: template.fileByteSize ?? 0,
    },
    targets: pptxMeta?.targets ?? [],
    mappings: pptxMeta?.mappings ?? [],
  }
}

/**
 * Loads the operators' designs from the service, if the build settings enable it. By default all designs come from
 * local storage.
 */
export const usePlatformTemplatesQuery = () =>
  useAdminQuery({
    queryKey: adminQueryKeys.templates(null, 'platform'),
    queryFn: async () => {
      const path = '/api/v1/certificates/platform-templates'
      const templates = await getAdminApiClient().get<PlatformCertificateTemplateDto[]>(path)
      return requireList(templates, 'Platform templates').map(toTemplate)
    },
    enabled: isPlatformTemplateCatalogEnabled(),
  })
