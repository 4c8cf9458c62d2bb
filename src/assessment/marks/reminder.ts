import { counted } from '../../core/format/counted.ts'
import { readJson, writeJson } from '../../core/storage/storage.ts'
import { currentDate, currentTime } from '../../core/timing/clock.ts'
import type { MarksEntryItem } from '../../data/assessment/marks.ts'
import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import { announce } from '../../data/notificationTemplates/announce.ts'
import type { PendingMarksTeacher } from './marksFigures.ts'

const ALERTS_KEY = 'tavrin.principal-mark-alerts.v1'
const MAX_ALERTS = 50

/** Stores the reminder on this device, newest first. */
function noteAlert(recipients: readonly PendingMarksTeacher[]) {
  const papers = recipients.reduce((sum, { pendingCount }) => sum + pendingCount, 0)
  const alert = {
    id: `pma-${currentTime()}`,
    createdAt: currentDate().toISOString(),
    title: 'Action required: submit pending marks',
    body: `The principal has requested that you update and submit your pending exam marks (${counted(papers, 'paper')} still waiting). Please enter marks in Harbelle → Marks and submit them for review.`,
    recipients,
  }
  const stored = readJson(ALERTS_KEY)
  const earlier = Array.isArray(stored) ? (stored as unknown[]) : []
  writeJson(ALERTS_KEY, [alert, ...earlier].slice(0, MAX_ALERTS))
}

export function sendPendingMarksAlert(recipients: readonly PendingMarksTeacher[], sheets: readonly MarksEntryItem[]) {
  noteAlert(recipients)
  announce(({ notifyTeacherMarksPending, notifyTeacherMarksDeadline, notifyAdminMarksPending }) => {
    for (const { teacherId, pendingCount } of recipients) {
      const sheet = sheets.find((one) => one.teacherId === teacherId && one.status === 'pending')
      const examName = sheet?.examName ?? 'Exam'
      notifyTeacherMarksPending({
        teacherKey: teacherId,
        examName,
        subject: sheet?.subject ?? 'subjects',
        classLabel: sheet ? shortClassSectionLabel(sheet.classGrade, sheet.section) : `${pendingCount} pending`,
      })
      notifyTeacherMarksDeadline({ examName, deadline: 'soon' })
    }
    notifyAdminMarksPending({ examName: 'Pending mark sheets', pendingCount: recipients.length })
  })
}
