import { fullMoment } from '../../core/format/dateFormat.ts'
import { formatMonthYear, formatShortDate } from '../../core/format/dates.ts'
import {
  type AttendanceConfigHistoryVersion,
  type AttendanceConfigTimelineEntry,
  buildAttendanceConfigTimeline,
  isAttendanceConfigActiveOn,
} from '../../data/attendance/attendanceHistory.ts'
import {
  attendanceMethodLabel,
  attendanceOwnerLabel,
  attendanceScopeLabel,
} from '../../data/attendance/attendanceWords.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { type AttendanceTargets, targetsText } from './attendanceTargets.ts'

function rangeText({ appliesFrom, appliesTo }: AttendanceConfigTimelineEntry): string {
  if (!appliesTo) return `From ${formatMonthYear(appliesFrom)} onwards`
  if (appliesTo < appliesFrom) return 'Replaced on the same day'
  return `${formatMonthYear(appliesFrom)} → ${formatMonthYear(appliesTo)}`
}

interface AttendanceConfigHistoryProps {
  versions: AttendanceConfigHistoryVersion[]
  targets: AttendanceTargets
}

export function AttendanceConfigHistory({ versions, targets }: AttendanceConfigHistoryProps) {
  const today = useUtcToday()

  function stateBadge(version: AttendanceConfigHistoryVersion) {
    if (version.effectiveFrom > today) return <Badge tone="info">Upcoming</Badge>
    if (isAttendanceConfigActiveOn(version, today, versions)) return <Badge tone="success">Active</Badge>
    return <Badge>Historical</Badge>
  }

  return (
    <Card>
      <CardHeader title="Configuration History" hint="Every version has Effective From · past marks never change" />
      <CardBody className="tv-stack">
        <div className="tv-stack tv-stack--tight tv-muted tv-text-small">
          <p>
            Changing Attendance Method appends a new version only. Submitted registers freeze method, owner, and config
            version — Attendance % and Working Days stay correct for historical ranges.
          </p>
          <p>
            Example: June → Morning + Afternoon · September → Period Wise. Reports spanning both months keep each day
            under its own frozen method. Scoped (class/section) versions show Active when they still resolve for their
            targets.
          </p>
        </div>
        {versions.length === 0 && <p>No configurations yet. Save a configuration with an Effective From date.</p>}
        <ol className="tv-config-history">
          {buildAttendanceConfigTimeline(versions).map((entry) => {
            const { id, effectiveFrom, method, owner, scope, createdAt, createdBy } = entry.version
            return (
              <li key={id}>
                <p className="tv-row">
                  <span className="tv-strong">Effective {formatShortDate(effectiveFrom)}</span>
                  {stateBadge(entry.version)}
                </p>
                <p>{attendanceMethodLabel(method)}</p>
                <p className="tv-muted tv-text-small">
                  {[rangeText(entry), attendanceOwnerLabel(owner), attendanceScopeLabel(scope)].join(' · ')}
                </p>
                <p className="tv-muted tv-text-small">
                  {targetsText(entry.version, targets)} · Saved {fullMoment(createdAt)} by {createdBy}
                </p>
              </li>
            )
          })}
        </ol>
      </CardBody>
    </Card>
  )
}
