import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'
import { type GeneratedDocumentItem, generatedDocumentDtosToItems, listGeneratedDocuments } from './documents.ts'
import {
  type DocumentTemplateItem,
  type DocumentTemplateKind,
  documentTemplateDtosToItems,
  listDocumentTemplates,
} from './documentTemplates.ts'

const RECENT_COUNT = 8

interface TemplateCategorySummary {
  category: string
  templateCount: number
  activeCount: number
  types: DocumentTemplateKind[]
}

interface Documents {
  templates: DocumentTemplateItem[]
  generated: GeneratedDocumentItem[]
}

function summarizeDocumentsHubKpis({ templates, generated }: Documents) {
  const templatesIn = (status: string) => templates.filter((template) => template.status === status).length
  const documentsIn = (...states: string[]) =>
    generated.filter(({ workflowState }) => states.includes(workflowState)).length
  return {
    activeTemplates: templatesIn('active'),
    draftTemplates: templatesIn('draft'),
    totalGenerated: generated.length,
    publishedCount: documentsIn('published'),
    inReviewCount: documentsIn('teacher_review', 'admin_review'),
    rejectedCount: documentsIn('rejected'),
  }
}

function summarizeTemplateCategories(templates: DocumentTemplateItem[]): TemplateCategorySummary[] {
  const categories = [...new Set(templates.map(({ categoryId }) => categoryId))]
  return categories
    .toSorted((a, b) => a.localeCompare(b))
    .map((category) => {
      const members = templates.filter(({ categoryId }) => categoryId === category)
      return {
        category,
        templateCount: members.length,
        activeCount: members.filter(({ status }) => status === 'active').length,
        types: [...new Set(members.map(({ kind }) => kind))].toSorted(),
      }
    })
}

function summarizeHub(documents: Documents) {
  const newestFirst = documents.generated.toSorted((a, b) => (a.generatedAt < b.generatedAt ? 1 : -1))
  return {
    kpis: summarizeDocumentsHubKpis(documents),
    recentGenerated: newestFirst.slice(0, RECENT_COUNT),
    categories: summarizeTemplateCategories(documents.templates),
  }
}

type DocumentsHubResult = AdminLoadResult<ReturnType<typeof summarizeHub>>

export async function loadDocumentsHub(instituteId: Uuid | null): Promise<DocumentsHubResult> {
  const load = async (id: Uuid) => {
    const [templates, generated] = await Promise.all([
      listDocumentTemplates({ instituteId: id }),
      listGeneratedDocuments({ instituteId: id }),
    ])
    const documents = {
      templates: documentTemplateDtosToItems(templates),
      generated: generatedDocumentDtosToItems(generated),
    }
    return templates.length + generated.length > 0 ? summarizeHub(documents) : null
  }
  const nothing = summarizeHub({ templates: [], generated: [] })
  return loadForInstitute(instituteId, nothing, load, 'Failed to load documents hub')
}

export const documentsHubQuery = instituteQuery(adminQueryKeys.documents, loadDocumentsHub)
export const useDocumentsHubQuery = adminQueryHook(documentsHubQuery)
