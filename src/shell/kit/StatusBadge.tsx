import { wordLabel } from '../../core/format/words.ts'
import { Badge, type BadgeTone } from './Badge.tsx'

export type StatusBadges<Status extends string> = Record<Status, { label: string; tone: BadgeTone }>

interface StatusBadgeProps<Status extends string> {
  badges: StatusBadges<Status>
  status: Status
}

/** A status that this version does not know yet is shown as a plain word, and does not break the page. */
export function StatusBadge<Status extends string>({ badges, status }: StatusBadgeProps<Status>) {
  const { label, tone } = badges[status] ?? { label: wordLabel(status), tone: 'neutral' }
  return <Badge tone={tone}>{label}</Badge>
}
