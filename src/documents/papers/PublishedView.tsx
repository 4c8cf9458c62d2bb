import { Globe } from 'lucide-react'
import { useCallback, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { type GeneratedDocumentItem, usePublishedDocumentsQuery } from '../../data/documents/documents.ts'
import { VirtualizedDirectoryList } from '../../shell/directory/VirtualizedDirectoryList.tsx'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { usePhone } from '../../shell/kit/useMediaQuery.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { ShownTemplate } from '../ShownTemplate.tsx'
import { templateOptions } from '../templateOptions.ts'
import { PublishedDocumentDialog } from './PublishedDocumentDialog.tsx'
import { documentPlace, PUBLISHED_SORTS, searchPublished } from './publishedDocuments.ts'
import { usePaperTemplates } from './usePaperTemplates.ts'
import './papers.css'

const TEXTS = {
  loading: 'Loading published documents…',
  empty: 'No published documents for this institute.',
  needsInstitute: 'Select an institute to load published documents.',
  forbidden: 'Access denied.',
  error: 'Failed to load published documents.',
}

const FILTERS = { q: '', templateId: '', sort: 'published_desc' }

export const component = institutePage(FILTERS, function PublishedView(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const { q, templateId, sort } = filters
  const [openId, setOpenId] = useState<Uuid | null>(null)
  const shown = useCallback(
    (documents: GeneratedDocumentItem[]) => searchPublished(documents, { q, templateId, sort }),
    [q, templateId, sort],
  )
  const isPhone = usePhone()
  const query = usePublishedDocumentsQuery(instituteId)
  const documents = useListRows(query, shown)
  const templates = templateOptions(usePaperTemplates(instituteId).items)
  const chosen = templates.find(({ value }) => value === templateId)
  const open = query.data?.items.find(({ id }) => id === openId)

  return (
    <>
      <Card>
        <CardHeader title="Published documents" hint="Newest first · filter by template · open to edit and republish" />
        <PageToolbar>
          <AddressSearchInput
            aria-label="Search"
            placeholder="Student, number, template…"
            value={q}
            onSearch={(text) => setFilters({ q: text })}
          />
          <Select
            aria-label="Template"
            className="tv-w-lg"
            value={templateId}
            onChange={({ target }) => setFilters({ templateId: target.value })}
          >
            <option value="">All templates</option>
            {optionsOf(templates)}
          </Select>
          <Select
            aria-label="Sort"
            className="tv-w-md"
            value={sort}
            onChange={({ target }) => setFilters({ sort: target.value })}
          >
            {optionsOf(PUBLISHED_SORTS)}
          </Select>
          {templateId && (
            <Button type="button" variant="ghost" onClick={() => setFilters({ templateId: '' })}>
              Clear template filter
            </Button>
          )}
        </PageToolbar>
        {chosen && <ShownTemplate name={chosen.label} />}
        <ListPanel
          list={documents}
          things="published documents"
          texts={TEXTS}
          empty={{
            title:
              isFiltered && query.data?.items.length
                ? 'No published documents match the current filters.'
                : TEXTS.empty,
          }}
        >
          {(rows) => (
            <VirtualizedDirectoryList
              label="Published documents"
              items={rows}
              getKey={({ id }) => id}
              estimateRowHeight={isPhone ? 76 : 56}
              renderRow={(document) => <DocumentRow document={document} onOpen={setOpenId} />}
            />
          )}
        </ListPanel>
      </Card>
      {open && <PublishedDocumentDialog instituteId={instituteId} document={open} onClose={() => setOpenId(null)} />}
    </>
  )
})

function DocumentRow({ document, onOpen }: { document: GeneratedDocumentItem; onOpen: (id: Uuid) => void }) {
  const { id, recipientName, templateName, certificateNumber, publishedAt } = document
  const line = [documentPlace(document), templateName, certificateNumber, formatShortDate(publishedAt)]
  return (
    <button type="button" className="tv-published-paper" onClick={() => onOpen(id)}>
      <Globe aria-hidden="true" />
      <span className="tv-truncate tv-strong">{recipientName}</span>
      <Badge tone="success">published</Badge>
      <span className="tv-published-paper__line">{line.filter(Boolean).join(' · ')}</span>
    </button>
  )
}
