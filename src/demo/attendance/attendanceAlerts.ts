/*
 * Records a reminder for teachers with open registers and tells the administrators about it. One
 * call renders two templates: the teacher text goes into a stored list on this device, and the
 * administrator text goes to the notification inbox. Both records share an id and a creation time.
 */
import type { IsoTime } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { readJson, writeJson } from '../../core/storage/storage.ts'
import { renderNotificationTemplate } from '../../data/notificationTemplates/registry.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../../data/notificationTemplates/templateIds.ts'
import { upsertAdminNotification } from '../notices/localInbox.ts'
import type { PendingTeacher } from './pendingClasses.ts'

const KEY = 'tavrin.principal-attendance-alerts.v1'
/**
 * Adding a 51st alert drops the oldest, because new ones go in front and the tail is cut.
 */
const MOST_ALERTS = 50

interface AttendanceAlert {
  id: string
  createdAt: IsoTime
  title: string
  body: string
  recipients: readonly PendingTeacher[]
  href: string
  templateId: string
}

/** Newest first. */
function listAttendanceAlerts(): AttendanceAlert[] {
  // Anything but an array counts as no alerts. The entries themselves are not checked.
  const stored = readJson(KEY)
  return Array.isArray(stored) ? (stored as AttendanceAlert[]) : []
}

/**
 * Returns only the ending, not the word: 1 gives an empty string, while 0 and 3 give the ending.
 */
const plural = (count: number, ending: string) => (count === 1 ? '' : ending)

/** Stores the reminder to the teachers on this device and notifies the administrators. */
export function sendAttendanceAlert(teachers: readonly PendingTeacher[]): void {
  const { teacher, admin } = NOTIFICATION_TEMPLATE_IDS.attendance
  // Adds up classes, not teachers: two teachers with 2 and 1 open classes give 3.
  const pendingCount = teachers.reduce((sum, own) => sum + own.pendingCount, 0)
  const pending = { pendingCount, pendingPlural: plural(pendingCount, 'es') }
  const { title, body } = renderNotificationTemplate({ templateId: teacher.pendingSubmit, variables: pending })
  // Read once, so the id and createdAt describe the same instant.
  const now = new Date()
  const alert: AttendanceAlert = {
    id: `paa-${now.getTime()}`,
    createdAt: now.toISOString(),
    title,
    body,
    recipients: teachers,
    href: '/attendance',
    templateId: teacher.pendingSubmit,
  }
  writeJson(KEY, [alert, ...listAttendanceAlerts()].slice(0, MOST_ALERTS))

  const variables = { ...pending, teacherCount: teachers.length, teacherPlural: plural(teachers.length, 's') }
  const notice = renderNotificationTemplate({ templateId: admin.pendingSubmit, variables })
  upsertAdminNotification({
    id: alert.id,
    title: notice.title,
    desc: notice.body,
    detail: teachers
      .map(
        (own) => `${own.teacherName}: ${counted(own.pendingCount, 'class', 'classes')} — ${own.classLabels.join(', ')}`,
      )
      .join('\n'),
    time: 'Just now',
    type: 'warning',
    category: 'attendance',
    unread: true,
    priority: 'high',
    createdAt: alert.createdAt,
    href: '/attendance',
    templateId: admin.pendingSubmit,
  })
}
