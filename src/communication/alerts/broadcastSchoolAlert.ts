import { getAdminApiClient } from '../../core/api/admin.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { SchoolAlert, SchoolAlertSeverity } from '../../data/schoolAlerts.ts'
import type { SchoolAlertAudience } from './schoolAlertAudience.ts'
import type { SchoolAlertCategory } from './schoolAlertWords.ts'

export interface SchoolAlertBroadcastRequest {
  instituteId: Uuid
  title: string
  summary: string
  detail: string
  severity: SchoolAlertSeverity
  category: SchoolAlertCategory
  sourceLabel: string
  audience: SchoolAlertAudience
  /** Without one, the alert goes to the whole institute. */
  studentId?: Uuid
}

/** Families see a title, a summary and a text. What was left blank repeats what stands above it. */
export async function broadcastSchoolAlert(alert: SchoolAlertBroadcastRequest, client = getAdminApiClient()) {
  const title = alert.title.trim()
  const summary = alert.summary.trim() || title
  return client.post<SchoolAlert>('/api/v1/school-alerts/broadcast', {
    institute_id: requireUuid(alert.instituteId, 'institute_id'),
    title,
    summary,
    detail: alert.detail.trim() || summary,
    severity: alert.severity,
    category: alert.category,
    source_label: alert.sourceLabel.trim() || 'Institute',
    audience: alert.audience,
    student_id: optionalUuid(alert.studentId, 'student_id'),
  })
}
