import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { parent, teacher, admin } = NOTIFICATION_TEMPLATE_IDS.leave

const leave = templateFamily({
  category: 'leave',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Leave', 'Teacher portal', 'Harbelle'],
})

export const LEAVE_TEMPLATES = [
  leave({
    templateId: teacher.diaryReminder,
    audience: 'teacher',
    priority: 'normal',
    status: 'draft',
    version: '0.9.0',
    daysAgo: 3,
    whereUsed: ['Teacher portal'],
    title: 'Diary pending',
    message: 'Class diary for {{classSection}} on {{date}} is incomplete.',
  }),
  leave({
    templateId: teacher.studentRequest,
    audience: 'teacher',
    priority: 'important',
    title: 'Leave request · {{studentName}}',
    message: '{{studentName}} · {{leaveType}} · {{dateRange}} · {{reasonPreview}}',
  }),
  leave({
    templateId: teacher.pending,
    audience: 'teacher',
    priority: 'normal',
    title: 'Leave request sent',
    message: '{{leaveType}} · {{dateRange}}. {{reviewer}} reviews it next.',
  }),
  leave({
    templateId: teacher.decision,
    audience: 'teacher',
    priority: 'important',
    title: 'Leave {{decisionLabel}}',
    message: '{{leaveType}} · {{dateRange}}.{{reasonSuffix}}',
  }),
  leave({
    templateId: parent.pending,
    audience: 'parent',
    priority: 'normal',
    title: 'Leave request sent · {{studentName}}',
    message: '{{leaveType}} · {{dateRange}}. {{reviewer}} reviews it next.',
  }),
  leave({
    templateId: parent.decision,
    audience: 'parent',
    priority: 'important',
    title: 'Leave {{decisionLabel}} · {{studentName}}',
    message: '{{leaveType}} · {{dateRange}}.{{reasonSuffix}}',
  }),
  leave({
    templateId: admin.teacherRequest,
    audience: 'admin',
    priority: 'important',
    title: 'Leave request · {{teacherName}}',
    message: '{{teacherName}} · {{leaveType}} · {{dateRange}} · {{reasonPreview}}',
  }),
]
