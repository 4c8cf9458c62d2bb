import type { PagePath } from '../../core/pages/adminPages.ts'

interface AttentionKind {
  label: string
  to: PagePath
  search?: Record<string, string>
  isCritical?: boolean
}

/** Kinds of items that need action, and the page where they are handled. */
export const ATTENTION_KINDS = {
  'transport-sos': {
    label: 'Transport emergencies',
    to: '/transport',
    search: { view: 'emergencies' },
    isCritical: true,
  },
  'marks-review': { label: 'Marks awaiting publish', to: '/marks' },
  'diary-missing': { label: 'Teachers missing yesterday’s diary', to: '/diary' },
  'attendance-drafts': { label: 'Attendance drafts today', to: '/student-attendance' },
  leave: { label: 'Leave requests', to: '/leave', search: { status: 'pending' } },
  // Only complaints addressed to the office. Teachers answer their own.
  complaints: { label: 'Complaints for Admin', to: '/complaints' },
  admissions: { label: 'Approved admissions to convert', to: '/admissions', search: { stage: 'to-convert' } },
  careers: { label: 'Approved careers to hire', to: '/careers', search: { stage: 'to-hire' } },
  'transport-stops': { label: 'Driver stops to accept', to: '/transport', search: { view: 'reviews' } },
  'transport-assignments': { label: 'Pending student assignments', to: '/transport', search: { view: 'reviews' } },
} satisfies Record<string, AttentionKind>

export type AttentionId = keyof typeof ATTENTION_KINDS

export interface AttentionItem extends AttentionKind {
  id: AttentionId
  count: number
}

/** Returns the items with a count above 0: critical ones first, then the highest counts. */
export function buildAttentionItems(counts: Record<AttentionId, number | null | undefined>): AttentionItem[] {
  return (Object.keys(ATTENTION_KINDS) as AttentionId[])
    .map((id): AttentionItem => ({ id, ...ATTENTION_KINDS[id], count: counts[id] ?? 0 }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => Number(b.isCritical ?? false) - Number(a.isCritical ?? false) || b.count - a.count)
}
