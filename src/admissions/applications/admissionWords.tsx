import { wordLabel } from '../../core/format/words.ts'
import type { AdmissionDocumentItem, AdmissionStatus } from '../../data/admissions/admissions.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'

/** Labels and colours of the stages, in the order of the admission process. */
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

const stageLabel = (stage: string) => STAGES[stage]?.[0] ?? stage

export const ADMISSION_STAGE_OPTIONS = Object.keys(STAGES).map((value) => ({ value, label: stageLabel(value) }))

export function stageBadge({ stage }: { stage: string }) {
  return <Badge tone={STAGES[stage]?.[1] ?? 'info'}>{stageLabel(stage)}</Badge>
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
