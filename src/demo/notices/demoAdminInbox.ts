import { formatShortDate, todayInTimeZone } from '../../core/format/dates.ts'
import type { AppNotification } from '../../data/notifications/notifications.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../../data/notificationTemplates/templateIds.ts'
import { buildTemplateInboxItem } from '../../data/notificationTemplates/templateInboxItem.ts'

const { admissions, attendance, careers, transport } = NOTIFICATION_TEMPLATE_IDS

function demoNotificationTime(daysAgo: number, hour: number) {
  const time = new Date()
  time.setDate(time.getDate() - daysAgo)
  time.setHours(hour, 15, 0, 0)
  return time.toISOString()
}

/** Example notices of a school office, with times relative to now. */
export function buildDemoAdminInbox(): AppNotification[] {
  const year = new Date().getFullYear()
  return [
    buildTemplateInboxItem({
      id: 'admin-n-1',
      templateId: admissions.parent.applicationSubmitted,
      variables: { applicationId: `ADM-${year}-0412`, studentName: 'Isha Nair' },
      detail: 'A parent has sent in an application. Open Admissions to review it.',
      createdAt: demoNotificationTime(0, 9),
      unread: true,
      priority: 'high',
      category: 'circulars',
      href: '/admissions',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-2',
      templateId: attendance.parent.dailyAbsence,
      variables: {
        studentName: 'Dev Menon',
        slotLabel: 'Full day',
        date: formatShortDate(todayInTimeZone()),
        classLabel: 'X',
        section: 'A',
      },
      detail: 'The parents have been told. Open Attendance to see the register.',
      createdAt: demoNotificationTime(0, 11),
      unread: true,
      type: 'warning',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-3',
      templateId: 'fees.admin.generic_update',
      variables: { message: 'Office payment of ₹12,500 recorded for Riya Shah, receipt RCP-2081.' },
      detail: 'Open Fees to print the receipt.',
      createdAt: demoNotificationTime(1, 14),
      unread: true,
      type: 'positive',
      category: 'fees',
      href: '/fees',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-4',
      templateId: careers.student.applicationSubmitted,
      variables: {
        applicationId: 'CR-118',
        jobTitle: 'Mathematics Teacher',
        instituteName: 'Tavrin Demo School',
      },
      detail: 'Open Careers to read the application.',
      createdAt: demoNotificationTime(2, 16),
      unread: false,
    }),
    buildTemplateInboxItem({
      id: 'admin-n-5',
      templateId: transport.teacher.routeDelayReminder,
      variables: { location: 'Lake Road junction' },
      detail: 'Buses on this road may be late. Open Transport to follow them.',
      createdAt: demoNotificationTime(3, 8),
      unread: false,
      type: 'warning',
      priority: 'high',
      category: 'transport',
      href: '/transport',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-6',
      templateId: 'events.admin.generic_update',
      variables: { message: 'The programme for the annual day on 18 December is published.' },
      detail: 'Open Events to see it.',
      createdAt: demoNotificationTime(5, 12),
      unread: false,
      priority: 'low',
      category: 'events',
      href: '/events',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-7',
      templateId: 'messages.admin.generic_update',
      variables: { message: 'Three complaints from parents are waiting for an answer.' },
      detail: 'Open Complaints to answer them.',
      createdAt: demoNotificationTime(6, 17),
      unread: true,
      type: 'warning',
      priority: 'high',
      category: 'circulars',
      href: '/complaints',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-8',
      templateId: admissions.parent.seatsAvailable,
      variables: { applicationId: `ADM-${year}-0387` },
      detail: 'The family on the waiting list has been told. Open Admissions to follow it up.',
      createdAt: demoNotificationTime(12, 10),
      unread: false,
      type: 'positive',
      href: '/admissions',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-9',
      templateId: 'attendance.admin.generic_update',
      variables: { message: 'Yesterday’s attendance for Class 9-B is incomplete: 4 students are not marked.' },
      detail: 'Open Attendance to see who is missing.',
      createdAt: demoNotificationTime(20, 9),
      unread: false,
      type: 'warning',
      category: 'attendance',
      href: '/student-attendance',
    }),
    buildTemplateInboxItem({
      id: 'admin-n-10',
      templateId: 'fees.admin.generic_update',
      variables: { message: 'Parents can now see the fees for the second term.' },
      detail: 'Open Fees to follow the payments.',
      createdAt: demoNotificationTime(28, 15),
      unread: false,
      priority: 'low',
      category: 'fees',
      href: '/fees',
    }),
  ]
}
