import { expect, test } from 'vitest'
import type { GeneratedDocumentItem } from '../../data/documents/documents.ts'
import { searchPublished } from './publishedDocuments.ts'

const paper = (recipientName: string, publishedAt: string | null, fields: Partial<GeneratedDocumentItem> = {}) =>
  ({
    recipientName,
    publishedAt,
    templateName: 'Letter',
    workflowState: 'published',
    ...fields,
  }) as GeneratedDocumentItem

const papers = [
  paper('Chitra', '2026-03-01T10:00:00Z', { templateId: 'letter', classLabel: 'IX', sectionLabel: 'A' }),
  paper('Asha', null, { templateId: 'letter', classLabel: 'IX', sectionLabel: 'B' }),
  paper('Bina', '2026-05-01T10:00:00Z', { templateId: 'report', certificateNumber: 'DOC/2026/000007' }),
]

test.each([
  ['newest first, without a date last', {}, 'Bina, Chitra, Asha'],
  ['oldest first', { sort: 'published_asc' }, 'Asha, Chitra, Bina'],
  ['by name', { sort: 'student_asc' }, 'Asha, Bina, Chitra'],
  ['of one template', { templateId: 'letter' }, 'Chitra, Asha'],
  ['by number', { q: 'doc/2026/000007' }, 'Bina'],
  ['by class, within a template', { templateId: 'letter', q: 'ix-a' }, 'Chitra'],
])('published documents %s', (_, filters, names) => {
  const found = searchPublished(papers, { q: '', templateId: '', sort: 'published_desc', ...filters })
  expect(found.map(({ recipientName }) => recipientName).join(', ')).toBe(names)
})
