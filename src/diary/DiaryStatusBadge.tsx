/*
 * Shows a diary day as submitted if it has a submission time, otherwise as draft.
 */
import type { DiaryDayItem } from '../data/diary.ts'
import { Badge } from '../shell/kit/Badge.tsx'

export const DiaryStatusBadge = ({ day }: { day: DiaryDayItem }) =>
  day.submittedAt ? <Badge tone="success">submitted</Badge> : <Badge tone="warning">draft</Badge>
