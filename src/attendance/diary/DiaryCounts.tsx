import type { DiaryDayItem } from '../../data/diary.ts'
import { Badge } from '../../shell/kit/Badge.tsx'

export function DiaryCounts({ days }: { days: DiaryDayItem[] }) {
  const submitted = days.filter(({ submittedAt }) => submittedAt).length
  return (
    <div className="tv-row">
      <Badge tone="success">{submitted} submitted</Badge>
      <Badge tone="warning">{days.length - submitted} draft</Badge>
      <span className="tv-text-small tv-muted">Counts are unique diary days (no double-count).</span>
    </div>
  )
}
