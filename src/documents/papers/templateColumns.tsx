import { FileText } from 'lucide-react'
import type { DocumentTemplateItem, DocumentTemplateStatus } from '../../data/documentTemplates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { StatusBadge, type StatusBadges } from '../../shell/kit/StatusBadge.tsx'
import { TemplateRowActions, type TemplateRowActionsProps } from './TemplateRowActions.tsx'

const STATUS_BADGES: StatusBadges<DocumentTemplateStatus> = {
  active: { label: 'active', tone: 'success' },
  draft: { label: 'draft', tone: 'warning' },
  archived: { label: 'archived', tone: 'neutral' },
}

export const TEMPLATE_COLUMNS: readonly DataColumn<DocumentTemplateItem>[] = [
  {
    head: 'Name',
    cell: ({ name }) => (
      <span className="tv-paper-name">
        <FileText aria-hidden="true" /> {name}
      </span>
    ),
    phone: 'title',
  },
  { head: 'Type', cell: ({ kind }) => <Badge tone="info">{kind}</Badge>, width: '8rem' },
  {
    head: 'Status',
    cell: ({ status }) => <StatusBadge badges={STATUS_BADGES} status={status} />,
    width: '8rem',
    phone: 'badge',
  },
  { head: 'Updated', cell: ({ updatedAt }) => updatedAt, width: '9rem' },
]

export const actionsColumn = (
  actions: TemplateRowActionsProps['actions'],
  onEdit: TemplateRowActionsProps['onEdit'],
): DataColumn<DocumentTemplateItem> => ({
  head: 'Actions',
  cell: (template) => <TemplateRowActions template={template} actions={actions} onEdit={onEdit} />,
  width: '20rem',
  phone: 'plain',
})
