import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { SchoolAlert, SchoolAlertSeverity } from '../../data/notifications/schoolAlerts.ts'
import type { SchoolAlertAudience } from './schoolAlertAudience.ts'
import type { SchoolAlertCategory } from './schoolAlertWords.ts'

interface SchoolAlertBroadcastRequest {
  instituteId: Uuid
  title: string
  summary: string
  detail: string
  severity: SchoolAlertSeverity
  category: SchoolAlertCategory
  sourceLabel: string
  audience: SchoolAlertAudience
  /** The student whom the alert is about. If missing, the alert goes to the whole institute. */
  studentId?: Uuid
}

/**
 * Sends an alert with a title, a summary and a text. A blank summary repeats the title, and a blank text the summary.
 */
export async function broadcastSchoolAlert(alert: SchoolAlertBroadcastRequest, client = getAdminApiClient()) {
  const title = alert.title.trim()
  const summary = alert.summary.trim() || title
  const instituteId = requireUuid(alert.instituteId, 'institute_id')
  const { severity, category } = alert
  const body = toWire({
    ...alert,
    instituteId,
    title,
    summary,
    detail: alert.detail.trim() || summary,
    sourceLabel: alert.sourceLabel.trim() || 'Institute',
    studentId: optionalUuid(alert.studentId, 'student_id'),
  })
  const list = withQuery('/api/v1/school-alerts/recent', { institute_id: instituteId })
  const recognise = { in: list, like: { title, summary, severity, category } }
  return client.post<SchoolAlert>('/api/v1/school-alerts/broadcast', body, { recognise })
}
