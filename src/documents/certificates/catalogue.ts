import type { IsoTime } from '../../core/api/wireTypes.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import { readJson } from '../../core/storage/storage.ts'
import type { CertificateTemplateFile } from './templateFile.ts'

/** The designs of certificates. The platform's console publishes them into the storage of this device. */

export interface CertificateCategory {
  id: string
  name: string
  description: string
  /** Whether the category is built in. Operators can create others. */
  system: boolean
  createdAt: IsoTime
  updatedAt: IsoTime
}

/** A text box that the console has found in the slides. */
export interface CertificateTemplateTarget {
  /** "slide-1-box-2" */
  id: string
  name: string
  previewText: string
}

export interface CertificateFieldMapping {
  targetId: string
  /** Label of the field in the form. */
  displayName: string
  /** An id from `dataFields.ts`, such as "student.name". */
  dataFieldId: string
  required: boolean
}

/** One version of a design. */
export interface CertificateTemplate {
  id: string
  /** Shared by all versions of the design. */
  familyId: string
  name: string
  categoryId: string
  description: string
  version: number
  status: 'draft' | 'published' | 'archived'
  createdAt: IsoTime
  updatedAt: IsoTime
  publishedAt?: IsoTime
  archivedAt?: IsoTime
  file: CertificateTemplateFile
  targets: CertificateTemplateTarget[]
  mappings: CertificateFieldMapping[]
}

interface CertificateTemplateCatalog {
  version: 1
  categories: CertificateCategory[]
  templates: CertificateTemplate[]
}

export const CERTIFICATE_TEMPLATES_KEY = 'tavrin.korvo.certificate-templates.v1'
export const CERTIFICATE_TEMPLATES_CHANGED_EVENT = 'tavrin-korvo-certificate-templates-changed'

const category = (id: string, name: string, description: string): CertificateCategory => {
  const createdAt = '2026-01-15T09:00:00.000Z'
  return { id, name, description, system: true, createdAt, updatedAt: createdAt }
}

const BUILT_IN_CATEGORIES = [
  category(
    'cat-academic-enrolment',
    'Academic & enrolment',
    'Study, bonafide, conduct, transfer, and migration certificates',
  ),
  category('cat-achievement', 'Achievement', 'Academic excellence, attendance, and topper certificates'),
  category('cat-sports-activities', 'Sports & activities', 'Sports, arts, and extra-curricular certificates'),
]

const listOf = <Item>(value: unknown) => (Array.isArray(value) ? (value as Item[]) : [])

const STATUSES: Record<string, CertificateTemplate['status']> = {
  active: 'published',
  published: 'published',
  archived: 'archived',
}

const toTemplate = (template: CertificateTemplate): CertificateTemplate => ({
  ...template,
  familyId: template.familyId || template.id,
  version: template.version > 0 ? template.version : 1,
  status: STATUSES[template.status] ?? 'draft',
  targets: listOf(template.targets),
  mappings: listOf(template.mappings),
})

function toCatalog(stored: unknown): CertificateTemplateCatalog {
  const { categories, templates } = { ...(stored as Partial<CertificateTemplateCatalog> | null) }
  const known = listOf<CertificateCategory>(categories)
  return {
    version: 1,
    categories: known.length > 0 ? known : BUILT_IN_CATEGORIES,
    templates: listOf<CertificateTemplate>(templates).map(toTemplate),
  }
}

export const certificateCatalogue = createClientDataStore<CertificateTemplateCatalog>({
  storageKey: CERTIFICATE_TEMPLATES_KEY,
  eventName: CERTIFICATE_TEMPLATES_CHANGED_EVENT,
  externalEvents: [CERTIFICATE_TEMPLATES_CHANGED_EVENT],
  seed: () => toCatalog(null),
  normalize: toCatalog,
})

/** Stores the built-in categories on first use, because the console adds its designs to them. */
export function prepareCertificateCatalogue() {
  if (readJson(CERTIFICATE_TEMPLATES_KEY) === null) certificateCatalogue.set(toCatalog(null))
}

/**
 * Returns the newest published version of each design. If a version exists twice, the first one counts, as in the
 * console.
 */
export function issuableTemplates({ templates }: CertificateTemplateCatalog): CertificateTemplate[] {
  const newest = new Map<string, CertificateTemplate>()
  for (const template of templates) {
    const known = newest.get(template.familyId)
    if (template.status !== 'published' || (known && known.version >= template.version)) continue
    newest.set(template.familyId, template)
  }
  return [...newest.values()]
}

export const categoryNameOf = (categories: readonly CertificateCategory[], id: string) =>
  categories.find((category) => category.id === id)?.name ?? id
