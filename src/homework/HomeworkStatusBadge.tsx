/*
 * Shows a homework status as a badge, with a tone for published and draft; another status passes
 * no tone.
 */
import type { HomeworkItem } from '../data/homework.ts'
import { Badge, type BadgeTone } from '../shell/kit/Badge.tsx'

const TONES: Partial<Record<HomeworkItem['status'], BadgeTone>> = { published: 'success', draft: 'warning' }

export const HomeworkStatusBadge = ({ status }: Pick<HomeworkItem, 'status'>) => (
  <Badge tone={TONES[status]}>{status}</Badge>
)
