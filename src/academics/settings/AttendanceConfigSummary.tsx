import { type DateKey, formatShortDate } from '../../core/format/dates.ts'
import type { AttendanceConfigHistoryVersion } from '../../data/attendance/attendanceHistory.ts'
import {
  attendanceMethodLabel,
  attendanceOwnerLabel,
  attendanceScopeLabel,
} from '../../data/attendance/attendanceWords.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { type AttendanceTargets, targetsText } from './attendanceTargets.ts'

interface AttendanceConfigSummaryProps {
  /** In the order of the API, newest first. */
  versions: AttendanceConfigHistoryVersion[]
  targets: AttendanceTargets
}

const latestConfigOnOrBefore = (versions: AttendanceConfigHistoryVersion[], date: DateKey) =>
  versions.find(({ effectiveFrom }) => effectiveFrom <= date)

export function AttendanceConfigSummary({ versions, targets }: AttendanceConfigSummaryProps) {
  const latest = latestConfigOnOrBefore(versions, useUtcToday())
  if (!latest)
    return (
      <p className="tv-muted">
        No configuration effective for today yet. Add one with an Effective From date on or before today.
      </p>
    )
  const { method, owner, scope, effectiveFrom } = latest
  return (
    <div className="tv-attendance-now">
      <p className="tv-row">
        <Badge tone="success">Institute default today</Badge>
        <span className="tv-muted tv-text-small">
          Effective from {formatShortDate(effectiveFrom)} · class/section overrides may apply
        </span>
      </p>
      <p className="tv-strong">
        {[attendanceMethodLabel(method), attendanceOwnerLabel(owner), attendanceScopeLabel(scope)].join(' · ')}
      </p>
      <p className="tv-muted tv-text-small">Scope targets: {targetsText(latest, targets)}</p>
    </div>
  )
}
