import { getAdminApiClient } from '../core/api/admin.ts'
import { changedFields, toWire } from '../core/api/changes.ts'
import { requireUuid } from '../core/api/ids.ts'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { DocumentTemplateDto } from '../data/documents/documentTemplates.ts'

interface NewDocumentTemplate
  extends Pick<DocumentTemplateDto, 'type' | 'name'>,
    Partial<
      Pick<
        DocumentTemplateDto,
        | 'description'
        | 'category'
        | 'source'
        | 'previewAspect'
        | 'layoutMode'
        | 'blocks'
        | 'visualTheme'
        | 'visualFields'
        | 'tags'
      >
    > {
  instituteId: Uuid
  /** Whether to activate the template immediately. Otherwise it starts as a draft. */
  activateNow: boolean
}

export async function createDocumentTemplate(template: NewDocumentTemplate, client = getAdminApiClient()) {
  const { type, name } = template
  const instituteId = requireUuid(template.instituteId, 'institute_id')
  return client.post<DocumentTemplateDto>(
    '/api/v1/documents/templates',
    toWire(changedFields({ ...template, instituteId, name: name.trim() })),
    { recognise: { like: { type, name: name.trim() } } },
  )
}
