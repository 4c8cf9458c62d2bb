import { wordLabel } from '../../core/format/words.ts'
import type { AdmissionDocumentItem, AdmissionStatus } from '../../data/admissions.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'

const STAGES: Partial<Record<string, [label: string, tone: BadgeTone]>> = {
  submitted: ['Submitted', 'warning'],
  review: ['Review', 'warning'],
  verification: ['Verification', 'info'],
  parent_confirmation: ['Parent confirmation', 'info'],
  waitlisted: ['Waitlist', 'neutral'],
  approved: ['Approved', 'success'],
  rejected: ['Rejected', 'danger'],
  withdrawn: ['Withdrawn', 'neutral'],
} satisfies Partial<Record<AdmissionStatus, [string, BadgeTone]>>

export function stageBadge({ stage }: { stage: string }) {
  const [label, tone] = STAGES[stage] ?? [stage, 'info']
  return <Badge tone={tone}>{label}</Badge>
}

const DOCUMENT_TONES: Partial<Record<string, BadgeTone>> = {
  uploaded: 'warning',
  under_review: 'warning',
  verified: 'success',
  rejected: 'danger',
  resubmission_required: 'warning',
} satisfies Partial<Record<AdmissionDocumentItem['status'], BadgeTone>>

export const documentBadge = ({ status }: Pick<AdmissionDocumentItem, 'status'>) => (
  <Badge tone={DOCUMENT_TONES[status]}>{wordLabel(status)}</Badge>
)
