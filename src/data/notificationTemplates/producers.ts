import type { AppNotification } from '../notifications/notifications.ts'
import type { AppNotificationCategory } from '../notifications/notificationWords.ts'
import type { TemplateId } from './catalogue.ts'
import { createTavrinNotification, type TavrinNotification, toAppNotification } from './notificationRecord.ts'
import { type OutboxNotification, pushPhase7Inbox, pushPhase8Inbox } from './outbox.ts'
import { getPublishedTemplate, renderNotificationTemplate, type TemplateUse } from './registry.ts'
import { NOTIFICATION_TEMPLATE_IDS } from './templateIds.ts'

interface BuiltNotification {
  foundation: TavrinNotification
  appNotification: AppNotification
}

type Notice<Id extends TemplateId> = TemplateUse<Id> & Pick<TavrinNotification, 'id' | 'audience' | 'href'>

interface Family {
  module: 'exams' | 'timetable' | 'certificates'
  inboxCategory: AppNotificationCategory
  push: (notice: OutboxNotification) => void
}

/**
 * Returns a function that creates and stores a notice of one module. The text and the priority come from the template,
 * the rest from the notice.
 */
const noticesOf =
  ({ module, inboxCategory, push }: Family) =>
  <Id extends TemplateId>(notice: Notice<Id>, audiences: OutboxNotification['audiences']): BuiltNotification => {
    const { templateId, variables, ...record } = notice
    const { title, body } = renderNotificationTemplate({ templateId, variables })
    const priority = getPublishedTemplate(templateId)?.priority
    const foundation = createTavrinNotification({
      ...record,
      category: module,
      source: module,
      title,
      message: body,
      priority,
      templateId,
    })
    const appNotification = toAppNotification(foundation, { category: inboxCategory })
    push({ ...appNotification, audiences, module })
    return { foundation, appNotification }
  }

const tellOfExam = noticesOf({ module: 'exams', inboxCategory: 'exams', push: pushPhase7Inbox })
const tellOfTimetable = noticesOf({ module: 'timetable', inboxCategory: 'academic', push: pushPhase7Inbox })
const tellOfCertificate = noticesOf({ module: 'certificates', inboxCategory: 'circulars', push: pushPhase8Inbox })

const { exams, timetable, certificates } = NOTIFICATION_TEMPLATE_IDS

interface ExamTimetablePublished {
  examId: string
  examName: string
  dateRange: string
  classLabel?: string
}

export const notifyExamTimetablePublished = ({
  examId,
  examName,
  dateRange,
  classLabel = 'assigned classes',
}: ExamTimetablePublished) =>
  tellOfExam(
    {
      id: `exam-tt-pub-${examId}`,
      templateId: exams.parent.timetablePublished,
      variables: { examName, dateRange, classLabel },
      audience: 'parent',
      href: '/exams',
    },
    ['parent', 'student', 'teacher'],
  )

interface TeacherMarksPending {
  teacherKey?: string
  subject: string
  examName: string
  classLabel: string
}

export const notifyTeacherMarksPending = ({ teacherKey, subject, examName, classLabel }: TeacherMarksPending) =>
  tellOfExam(
    {
      id: `exam-marks-pending-teacher-${teacherKey ?? subject}-${examName}`,
      templateId: exams.teacher.marksPending,
      variables: { examName, subject, classLabel },
      audience: 'teacher',
      href: '/marks',
    },
    ['teacher'],
  )

export const notifyTeacherMarksDeadline = ({ examName, deadline }: { examName: string; deadline: string }) =>
  tellOfExam(
    {
      id: `exam-deadline-teacher-${examName}-${deadline}`,
      templateId: exams.teacher.deadlineApproaching,
      variables: { examName, deadline },
      audience: 'teacher',
      href: '/marks',
    },
    ['teacher'],
  )

export const notifyAdminMarksPending = ({ examName, pendingCount }: { examName: string; pendingCount: number }) =>
  tellOfExam(
    {
      id: `exam-admin-pending-${examName}`,
      templateId: exams.admin.marksPending,
      variables: { examName, pendingCount },
      audience: 'admin',
      href: '/marks',
    },
    ['admin'],
  )

interface TimetablePublished {
  timetableId: string
  classLabel: string
  termLabel?: string
}

export const notifyTimetablePublished = ({ timetableId, classLabel, termLabel = 'current term' }: TimetablePublished) =>
  tellOfTimetable(
    {
      id: `tt-pub-${timetableId}`,
      templateId: timetable.audience.published,
      variables: { classLabel, termLabel },
      audience: 'institute',
      href: '/timetable',
    },
    ['parent', 'student', 'teacher'],
  )

interface CertificateIssued {
  certificateId: string
  certificateName: string
  certificateNumber?: string
  studentName?: string
}

export function notifyCertificateIssued(issued: CertificateIssued) {
  const { certificateId, certificateName, certificateNumber, studentName } = issued
  const numberPart = certificateNumber ? ` (${certificateNumber})` : ''
  return tellOfCertificate(
    {
      id: `cert-issued-${certificateId}`,
      templateId: certificates.recipient.issued,
      variables: { certificateName, numberPart, studentName, certificateId },
      audience: 'student',
      href: `/certificates?id=${encodeURIComponent(certificateId)}`,
    },
    ['student', 'parent'],
  )
}
