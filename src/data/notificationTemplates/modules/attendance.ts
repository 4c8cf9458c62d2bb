/*
 * Defines the attendance notices: absences, daily summaries and low percentages for families, and
 * reminders about unsubmitted attendance for staff. Each of the two groups has its own family,
 * because version, age and place of use differ between them. Parent texts name the student, while
 * student texts say "you", so the parent variant needs studentName as an extra variable.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { parent, student, teacher, admin } = NOTIFICATION_TEMPLATE_IDS.attendance

const attendance = templateFamily({
  category: 'attendance',
  version: '1.4.0',
  daysAgo: 12,
  whereUsed: ['Admin Attendance', 'Harbelle'],
})

const reminder = templateFamily({
  category: 'attendance',
  version: '1.0.0',
  daysAgo: 2,
  whereUsed: ['Admin Attendance', 'Teacher portal'],
})

/**
 * Callers pass bare values, because signs and joining characters are part of the texts. With
 * attendancePct 72 and thresholdPct 75 the warning reads '72% (threshold 75%)', and classLabel 5
 * with section B gives '5-B'. The plural variables are endings, not words: pendingPlural follows
 * 'class', so it has to be 'es' for 3 classes and empty for 1, whereas teacherPlural follows
 * 'teacher' and has to be 's'. The summaries put count after a colon and need no ending.
 */
export const ATTENDANCE_TEMPLATES = [
  attendance({
    templateId: parent.dailyAbsence,
    audience: 'parent',
    priority: 'important',
    title: 'Absence recorded · {{studentName}}',
    message: '{{studentName}} was marked absent ({{slotLabel}}) on {{date}} for class {{classLabel}}-{{section}}.',
  }),
  attendance({
    templateId: parent.periodAbsence,
    audience: 'parent',
    priority: 'important',
    title: 'Period missed · {{studentName}}',
    message: '{{studentName}} was absent for {{slotLabel}} on {{date}} in class {{classLabel}}-{{section}}.',
  }),
  attendance({
    templateId: parent.dailySummary,
    audience: 'parent',
    priority: 'normal',
    title: 'Attendance on {{date}} · {{studentName}}',
    message: 'Attendance alerts for {{studentName}} on {{date}}: {{count}}.',
  }),
  attendance({
    templateId: student.dailyAbsence,
    audience: 'student',
    priority: 'important',
    title: 'Absence recorded',
    message: 'You were marked absent ({{slotLabel}}) on {{date}} for class {{classLabel}}-{{section}}.',
  }),
  attendance({
    templateId: student.periodAbsence,
    audience: 'student',
    priority: 'important',
    title: 'Period missed',
    message: 'You were absent for {{slotLabel}} on {{date}} in class {{classLabel}}-{{section}}.',
  }),
  attendance({
    templateId: student.dailySummary,
    audience: 'student',
    priority: 'normal',
    title: 'Your attendance on {{date}}',
    message: 'Your attendance alerts on {{date}}: {{count}}.',
  }),
  attendance({
    templateId: parent.percentageWarning,
    audience: 'parent',
    priority: 'important',
    title: 'Attendance below {{thresholdPct}}% · {{studentName}}',
    message:
      '{{studentName}}’s attendance is {{attendancePct}}% (threshold {{thresholdPct}}%). Open Attendance for details.',
  }),
  attendance({
    templateId: student.percentageInfo,
    audience: 'student',
    priority: 'important',
    title: 'Your attendance is below {{thresholdPct}}%',
    message: 'Your attendance is {{attendancePct}}% (threshold {{thresholdPct}}%). Open Attendance for details.',
  }),
  reminder({
    templateId: teacher.pendingSubmit,
    audience: 'teacher',
    priority: 'important',
    title: 'Attendance not submitted',
    message: 'You have {{pendingCount}} class{{pendingPlural}} with attendance still to submit.',
  }),
  reminder({
    templateId: admin.pendingSubmit,
    audience: 'admin',
    priority: 'important',
    title: 'Attendance not submitted',
    message:
      'Reminders sent to {{teacherCount}} teacher{{teacherPlural}} for {{pendingCount}} pending class{{pendingPlural}}.',
  }),
]
