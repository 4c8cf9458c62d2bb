/*
 * Defines the notices about exams and marks for parents, students, teachers and admins. One family
 * serves the exams themselves and another the work on marks, which leads to its own page. Where
 * parents and students read the same words, a helper makes both templates from one text, and its
 * pairs are spread into the list. Results are written out one by one, because there the wording
 * differs between the two.
 */
import { type NotificationTemplate, templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { parent, student, teacher, admin } = NOTIFICATION_TEMPLATE_IDS.exams

const exams = templateFamily({
  category: 'exams',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Exams', 'Harbelle'],
})

/**
 * All six templates about marks entry and publishing share this deepLink. The family for exams
 * gives none.
 */
const marks = templateFamily({
  category: 'exams',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Marks', 'Teacher portal'],
  deepLink: '/marks',
})

/**
 * Holds the part of a template that parents and students share. The id and the audience are left
 * out, because the helper below fills them in for each of the two. Picking priority from the
 * template type keeps its permitted values the same as elsewhere.
 */
interface PaperNotice<Text extends string> extends Pick<NotificationTemplate, 'priority'> {
  /**
   * Title and message share the parameter Text, so it is inferred as the union of both literals.
   * For 'cancelled' that is 'Exam cancelled' | '{{examName}} has been cancelled. {{detail}}', and
   * the placeholders stay visible to the types. Declared as plain string, they would be lost.
   */
  title: Text
  message: Text
}

/** Parents and students get the same text about an exam paper. */
const toFamilies = <const Event extends keyof typeof parent, const Text extends string>(
  event: Event,
  notice: PaperNotice<Text>,
) => [
  exams({ templateId: parent[event], audience: 'parent', ...notice }),
  exams({ templateId: student[event], audience: 'student', ...notice }),
]

/**
 * Each toFamilies call adds two entries, the parent's before the student's, so its 8 calls give 16
 * templates. The event has to be a key in both id groups, since the helper looks it up in each. An
 * entry can pass its own version or daysAgo next to the family's values, as the notices of
 * published marks do. The variable newValue is a date, a start time or a place, depending on which
 * change is announced.
 */
export const EXAMS_TEMPLATES = [
  exams({
    templateId: parent.marksPublished,
    audience: 'parent',
    priority: 'important',
    version: '2.0.1',
    daysAgo: 7,
    title: 'Marks available',
    message: '{{examName}} marks for {{studentName}} are now available.',
  }),
  exams({
    templateId: student.marksPublished,
    audience: 'student',
    priority: 'important',
    version: '2.0.0',
    daysAgo: 7,
    title: 'Your marks are ready',
    message: '{{examName}} results have been published.',
  }),
  exams({
    templateId: parent.resultUpdated,
    audience: 'parent',
    priority: 'important',
    title: 'Result updated',
    message: '{{examName}} result for {{studentName}} has been updated.',
  }),
  exams({
    templateId: student.resultUpdated,
    audience: 'student',
    priority: 'important',
    title: 'Your result was updated',
    message: 'Your {{examName}} result has been updated.',
  }),
  ...toFamilies('timetablePublished', {
    priority: 'important',
    title: 'Exam timetable published',
    message: '{{examName}} timetable is now available ({{dateRange}}).',
  }),
  exams({
    templateId: teacher.timetablePublished,
    audience: 'teacher',
    priority: 'important',
    title: 'Exam timetable published',
    message: '{{examName}} timetable published for {{classLabel}}.',
  }),
  ...toFamilies('reminder1d', {
    priority: 'important',
    title: 'Exam tomorrow',
    message: '{{examName}} · {{subject}} is tomorrow at {{time}} ({{venue}}).',
  }),
  ...toFamilies('reminder1h', {
    priority: 'critical',
    title: 'Exam in one hour',
    message: '{{examName}} · {{subject}} starts at {{time}} ({{venue}}).',
  }),
  ...toFamilies('dateChanged', {
    priority: 'important',
    title: 'Exam date changed',
    message: '{{examName}} · {{subject}} is now on {{newValue}}. {{detail}}',
  }),
  ...toFamilies('timeChanged', {
    priority: 'important',
    title: 'Exam time changed',
    message: '{{examName}} · {{subject}} now starts at {{newValue}}. {{detail}}',
  }),
  ...toFamilies('venueChanged', {
    priority: 'important',
    title: 'Exam venue changed',
    message: '{{examName}} · {{subject}} now takes place in {{newValue}}. {{detail}}',
  }),
  ...toFamilies('postponed', {
    priority: 'critical',
    title: 'Exam postponed',
    message: '{{examName}} has been postponed. {{detail}}',
  }),
  ...toFamilies('cancelled', {
    priority: 'critical',
    title: 'Exam cancelled',
    message: '{{examName}} has been cancelled. {{detail}}',
  }),
  marks({
    templateId: teacher.marksEntryDeadline,
    audience: 'teacher',
    priority: 'important',
    version: '1.1.0',
    title: 'Marks entry due',
    message: 'Enter marks for {{examName}} by {{deadline}}.',
  }),
  marks({
    templateId: teacher.marksPending,
    audience: 'teacher',
    priority: 'important',
    title: 'Marks entry pending',
    message: 'Pending marks entry for {{examName}} · {{subject}} ({{classLabel}}).',
  }),
  marks({
    templateId: teacher.deadlineApproaching,
    audience: 'teacher',
    priority: 'important',
    title: 'Marks deadline approaching',
    message: '{{examName}} marks deadline {{deadline}} is approaching.',
  }),
  marks({
    templateId: teacher.marksPublishPending,
    audience: 'teacher',
    priority: 'normal',
    title: 'Marks not yet published',
    message: '{{examName}} marks for {{classLabel}} are entered and waiting to be published.',
  }),
  marks({
    templateId: admin.marksPending,
    audience: 'admin',
    priority: 'important',
    title: 'Marks pending',
    message: '{{pendingCount}} teacher(s) still have pending marks for {{examName}}.',
  }),
  marks({
    templateId: admin.resultsReady,
    audience: 'admin',
    priority: 'important',
    title: 'Results ready',
    message: 'Mark sheets ready to publish for {{examName}}: {{readyCount}}.',
  }),
]
