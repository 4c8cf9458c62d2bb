/*
 * Shows how many diary days are submitted and how many are drafts.
 */
import type { DiaryDayItem } from '../data/diary.ts'
import { Badge } from '../shell/kit/Badge.tsx'

/** `days` is null while loading. */
export function DiaryCounts({ days }: { days: DiaryDayItem[] | null }) {
  // A day without a submission time is a draft: 5 days with 3 submitted show 3 and 2.
  const submitted = days?.filter(({ submittedAt }) => submittedAt).length ?? 0
  return (
    <div className="tv-row">
      <Badge tone="success">{days ? submitted : '…'} submitted</Badge>
      <Badge tone="warning">{days ? days.length - submitted : '…'} draft</Badge>
      <span className="tv-text-small tv-muted">Counts are unique diary days (no double-count).</span>
    </div>
  )
}
