import { wordLabel } from '../../core/format/words.ts'
import type { CareerJobItem, CareerStage } from '../../data/admissions/careers.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'

const STAGES: Record<CareerStage, [label: string, tone: BadgeTone]> = {
  review: ['Review', 'warning'],
  verification: ['Verification', 'info'],
  interview: ['Interview', 'info'],
  approved: ['Approved', 'success'],
  waitlist: ['Waitlist', 'neutral'],
  rejected: ['Rejected', 'danger'],
}

export const CAREER_STAGE_OPTIONS = Object.entries(STAGES).map(([value, [label]]) => ({ value, label }))

export function careerStageBadge({ stage }: { stage: CareerStage }) {
  const [label, tone] = STAGES[stage]
  return <Badge tone={tone}>{label}</Badge>
}

const JOB_TONES: Partial<Record<CareerJobItem['status'], BadgeTone>> = { open: 'success', closed: 'warning' }

export const jobBadge = ({ status }: CareerJobItem) => <Badge tone={JOB_TONES[status]}>{wordLabel(status)}</Badge>
