import type { ApiClient } from '../../core/api/client.ts'
import { formatApiErrorMessage, hasNoResponse } from '../../core/api/error.ts'
import { withRateLimitRetry } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { GeneratedDocumentDto } from '../../data/documents/documents.ts'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import { createGeneratedDocument, transitionGeneratedDocument } from './paperWrites.ts'

/** One student's document in a batch. */
export interface BatchItem {
  student: StudentListItem
  /** The document in the service, or null if creating it failed. */
  document: GeneratedDocumentDto | null
  status: 'pending' | 'publishing' | 'published' | 'failed'
  errorMessage: string | null
}

/** Documents generated together. Keeps its template's name even if the template changes. */
export interface Batch {
  id: string
  instituteId: Uuid
  template: Pick<DocumentTemplateItem, 'id' | 'name'>
  items: readonly BatchItem[]
}

/**
 * Creates the draft for one student. Trying again sends the same key, so that the service does not create a second
 * draft.
 */
export async function draftPaper(
  { id, instituteId, template }: Omit<Batch, 'items'>,
  student: StudentListItem,
  client: ApiClient,
): Promise<BatchItem> {
  const { classLabel, sectionLabel, rollNo, admissionNumber } = student
  const generationKey = `${id}:${template.id}:${student.id}`
  const draft = {
    instituteId,
    templateId: template.id,
    title: template.name || 'Document',
    studentId: student.id,
    recipientName: student.displayName,
    recipientRef: admissionNumber ?? student.id,
    generationKey,
    payload: { generationKey, generationBatchId: id, classLabel, sectionLabel, rollNo, admissionNumber },
  }
  const document = await createGeneratedDocument(draft, client)
  return { student, document, status: 'pending', errorMessage: null }
}

/** Publishes the item's draft. An item without a draft is returned unchanged, so it stays failed. */
export async function publishPaper(item: BatchItem, client: ApiClient): Promise<BatchItem> {
  if (!item.document) return item
  const document = await transitionGeneratedDocument(item.document.id, 'published', client)
  return { ...item, document, status: 'published', errorMessage: null }
}

interface Work {
  /** Error message for a failure that gives no reason. */
  failed: string
  isLeft: () => boolean
  onDone: (item: BatchItem) => void
}

/** After this many requests in a row without a response, assume the connection is down. Each may take 15 seconds. */
const SILENCES = 2

/**
 * Runs `step` for one item after another. A failure affects only its own item, unless the connection is down: then the
 * rest fails without being sent.
 */
export async function runOneByOne(
  items: readonly BatchItem[],
  step: (item: BatchItem) => Promise<BatchItem>,
  { failed, isLeft, onDone }: Work,
): Promise<BatchItem[]> {
  const done: BatchItem[] = []
  let silences = 0
  let failure: unknown
  async function attempt(item: BatchItem): Promise<BatchItem> {
    try {
      if (silences >= SILENCES) throw failure
      const next = await withRateLimitRetry(() => step(item))
      silences = 0
      return next
    } catch (error) {
      failure = error
      silences = hasNoResponse(error) ? silences + 1 : 0
      return { ...item, status: 'failed', errorMessage: formatApiErrorMessage(error, failed) }
    }
  }
  for (const item of items) {
    if (isLeft()) break
    const next = await attempt(item)
    done.push(next)
    onDone(next)
  }
  return done
}

export const withItem = (batch: Batch, changed: BatchItem): Batch => ({
  ...batch,
  items: batch.items.map((item) => (item.student.id === changed.student.id ? changed : item)),
})

export const isPublished = ({ status }: BatchItem) => status === 'published'
export const hasFailed = ({ status }: BatchItem) => status === 'failed'
