import { FileText } from 'lucide-react'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { TemplateStatusBadge } from '../TemplateStatusBadge.tsx'
import { TemplateRowActions, type TemplateRowActionsProps } from './TemplateRowActions.tsx'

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
    cell: ({ status }) => <TemplateStatusBadge status={status} />,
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
  buttons: true,
  cell: (template) => <TemplateRowActions template={template} actions={actions} onEdit={onEdit} />,
  width: '20rem',
  phone: 'plain',
})
