import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DocumentTemplateItem, useDocumentTemplatesQuery } from '../../data/documents/documentTemplates.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

const certificatesOnly = (templates: DocumentTemplateItem[]) => templates.filter(({ kind }) => kind === 'certificate')

/** Certificate templates of the service. The designs come from the console, see `catalogue.ts`. */
export const useCertificateTemplates = (instituteId: Uuid | null) =>
  useListRows(useDocumentTemplatesQuery(instituteId), certificatesOnly)
