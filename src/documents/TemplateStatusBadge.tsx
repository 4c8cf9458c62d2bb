/*
 * Shows the status of a document template as a coloured badge, by passing a fixed table of labels
 * and tones to the shared StatusBadge.
 */
import type { DocumentTemplateStatus } from '../data/documents/documentTemplates.ts'
import { StatusBadge, type StatusBadges } from '../shell/kit/StatusBadge.tsx'

const BADGES: StatusBadges<DocumentTemplateStatus> = {
  active: { label: 'active', tone: 'success' },
  draft: { label: 'draft', tone: 'warning' },
  archived: { label: 'archived', tone: 'neutral' },
}

export const TemplateStatusBadge = ({ status }: { status: DocumentTemplateStatus }) => (
  <StatusBadge badges={BADGES} status={status} />
)
