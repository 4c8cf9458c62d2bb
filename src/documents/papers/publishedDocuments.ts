import { searchFor } from '../../core/format/searchText.ts'
import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import type { GeneratedDocumentItem } from '../../data/documents/documents.ts'

export const PUBLISHED_SORTS = [
  { value: 'published_desc', label: 'Newest first' },
  { value: 'published_asc', label: 'Oldest first' },
  { value: 'student_asc', label: 'Student A–Z' },
]

/** For example "IX-B". Blank if the student had already left. */
export const documentPlace = ({ classLabel, sectionLabel }: GeneratedDocumentItem) =>
  shortClassSectionLabel(classLabel ?? '', sectionLabel ?? '')

/** Time of publication in milliseconds. Without a date it is 0, so that the document sorts as the oldest. */
const timeOf = ({ publishedAt }: GeneratedDocumentItem) => Date.parse(publishedAt ?? '') || 0

const ORDERS: Record<string, (one: GeneratedDocumentItem, other: GeneratedDocumentItem) => number> = {
  published_desc: (one, other) => timeOf(other) - timeOf(one),
  published_asc: (one, other) => timeOf(one) - timeOf(other),
  student_asc: (one, other) => one.recipientName.localeCompare(other.recipientName),
}

export function searchPublished(
  documents: readonly GeneratedDocumentItem[],
  { q, templateId, sort }: { q: string; templateId: string; sort: string },
): GeneratedDocumentItem[] {
  const isFound = searchFor(q)
  const found = documents.filter(
    (document) =>
      (!templateId || document.templateId === templateId) &&
      isFound([
        document.recipientName,
        documentPlace(document),
        document.templateName,
        document.certificateNumber,
        document.workflowState,
      ]),
  )
  return found.toSorted(ORDERS[sort] ?? ORDERS.published_desc)
}
