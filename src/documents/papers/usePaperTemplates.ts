import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DocumentTemplateItem, useDocumentTemplatesQuery } from '../../data/documents/documentTemplates.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

/** Leaves out certificate templates, because certificates have a page of their own. */
const papersOnly = (templates: DocumentTemplateItem[]) => templates.filter(({ kind }) => kind !== 'certificate')

export const usePaperTemplates = (instituteId: Uuid | null) =>
  useListRows(useDocumentTemplatesQuery(instituteId), papersOnly)

export const TEMPLATE_TEXTS = {
  loading: 'Loading document templates…',
  empty: 'No document templates found for this institute.',
  needsInstitute: 'Select an institute to load document templates.',
  forbidden: 'You do not have access to document templates for this institute.',
  error: 'Failed to load document templates.',
}
