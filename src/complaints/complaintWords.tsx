import type { ComplaintListItem, ComplaintViewStatus } from '../data/complaints.ts'
import { Badge, type BadgeTone } from '../shell/kit/Badge.tsx'

const PRIORITY_TONES: Record<ComplaintListItem['priority'], BadgeTone> = {
  High: 'danger',
  Medium: 'warning',
  Low: 'neutral',
}

export const priorityBadge = (priority: ComplaintListItem['priority']) => (
  <Badge tone={PRIORITY_TONES[priority]}>{priority}</Badge>
)

const STATUS_TONES: Partial<Record<ComplaintViewStatus, BadgeTone>> = { resolved: 'success', review: 'info' }

export const statusBadge = (status: ComplaintViewStatus) => (
  <Badge tone={STATUS_TONES[status] ?? 'warning'}>{status}</Badge>
)

export const destinationLabel = (destination: ComplaintListItem['destination']) =>
  destination === 'class_teacher' ? 'Class Teacher' : 'Principal / Admin'
