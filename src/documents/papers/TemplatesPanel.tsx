import { FilePen, FileText, Plus, WandSparkles } from 'lucide-react'
import { useCallback, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { type DocumentTemplateItem, useDocumentTemplatesQuery } from '../../data/documents/documentTemplates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { AddressSearchInput } from '../../shell/search/AddressSearchInput.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { TemplateDialog } from './TemplateDialog.tsx'
import { actionsColumn, TEMPLATE_COLUMNS } from './templateColumns.tsx'
import { TEMPLATE_TEXTS, usePaperTemplates } from './usePaperTemplates.ts'
import { useTemplateActions } from './useTemplateActions.ts'

const STATUS_OPTIONS = [
  { value: 'all', label: 'All' },
  { value: 'active', label: 'Active' },
  { value: 'draft', label: 'Draft' },
  { value: 'archived', label: 'Archived' },
]

interface Filters {
  q: string
  status: string
}

interface TemplatesPanelProps {
  instituteId: Uuid | null
  filters: Filters
  onFilter: (filters: Partial<Filters>) => void
}

const toStatus = (status: string) =>
  ({
    to: '/documents',
    search: (current: object) => ({ ...current, view: 'templates', status }),
    replace: true,
    resetScroll: false,
    ignoreBlocker: true,
  }) as const

/** Lists the institute's document templates in all statuses. */
export function TemplatesPanel({ instituteId, filters, onFilter }: TemplatesPanelProps) {
  const { q, status } = filters
  /** The template being edited, or "new". */
  const [open, setOpen] = useState<DocumentTemplateItem | 'new' | null>(null)
  const actions = useTemplateActions()
  const all = usePaperTemplates(instituteId)
  const shown = useCallback(
    (templates: DocumentTemplateItem[]) => {
      const isFound = searchFor(q)
      return templates.filter(
        ({ name, kind, ...template }) =>
          kind !== 'certificate' &&
          (status === 'all' ? template.status !== 'archived' : template.status === status) &&
          isFound([name, kind]),
      )
    },
    [q, status],
  )
  const found = useListRows(useDocumentTemplatesQuery(instituteId), shown)
  // Render nothing, because the card above this panel already shows why the templates are not available.
  if (all.status !== 'ready' && all.status !== 'loading' && all.status !== 'empty') return null

  const countOf = (wanted: string) =>
    all.status !== 'loading' && all.items.filter((template) => template.status === wanted).length
  const columns = instituteId ? [...TEMPLATE_COLUMNS, actionsColumn(actions, setOpen)] : TEMPLATE_COLUMNS

  return (
    <>
      <KpiGrid>
        <KpiLink {...toStatus('active')} label="Active" value={countOf('active')} icon={<FileText />} />
        <KpiLink {...toStatus('draft')} label="Drafts" value={countOf('draft')} icon={<FilePen />} />
      </KpiGrid>
      <Card>
        <CardHeader
          title="Documents API templates"
          hint="Create and manage institute document templates · activate then generate drafts"
          action={
            instituteId ? (
              <>
                <ButtonLink to="/documents" search={{ view: 'templates' }} ignoreBlocker>
                  <WandSparkles aria-hidden="true" /> Generate
                </ButtonLink>
                <WriteButton onClick={() => setOpen('new')}>
                  <Plus aria-hidden="true" /> New template
                </WriteButton>
              </>
            ) : (
              <Badge>Read-only</Badge>
            )
          }
        />
        <PageToolbar>
          <AddressSearchInput placeholder="Search templates…" value={q} onSearch={(text) => onFilter({ q: text })} />
          <SegmentedControl
            label="Status"
            value={status}
            options={STATUS_OPTIONS}
            onChange={(next) => onFilter({ status: next })}
          />
          <ToolbarMeta>{counted(found.countText, 'template')}</ToolbarMeta>
        </PageToolbar>
        <DataList
          list={found}
          things="document templates"
          texts={TEMPLATE_TEXTS}
          columns={columns}
          empty={{ title: all.status === 'empty' ? TEMPLATE_TEXTS.empty : 'No templates match your filters' }}
        />
      </Card>
      {instituteId && open && (
        <TemplateDialog
          instituteId={instituteId}
          template={open === 'new' ? undefined : open}
          onClose={() => setOpen(null)}
        />
      )}
    </>
  )
}
