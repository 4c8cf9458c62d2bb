/*
 * Defines what parents are told about an admission, from the submitted application to the
 * completed admission. Two families hold the fields that their templates share, and each entry
 * adds its id, audience, priority and texts. The finished list is spread into the catalogue, where
 * the placeholders in the texts become the variables that callers must pass. Renaming a
 * placeholder here therefore changes what the code that sends the notice has to supply.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

/**
 * Taking the ids from the shared table, and not writing them as strings, turns a misspelt key into
 * a compile error.
 */
const { parent } = NOTIFICATION_TEMPLATE_IDS.admissions

/**
 * For submission, confirmation, corrections and the waitlist. Neither this family nor an entry
 * made with it gives a deepLink, unlike the family below.
 */
const enquiry = templateFamily({
  category: 'admissions',
  version: '2.4.0',
  daysAgo: 16,
  whereUsed: ['Admin Admissions', 'Harbelle parent'],
})

/**
 * For the selection itself and what follows it. The deepLink is given once here for all six
 * templates, so a change moves the target of each of them.
 */
const application = templateFamily({
  category: 'admissions',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Admissions', 'Harbelle parent'],
  deepLink: '/admissions/applications',
})

/**
 * Some texts hold only for certain values. The day-80 reminder has both 90 and 10 written into it,
 * which fits day 80 alone (90 - 80 = 10), while the texts for joining, the other reminder and
 * automatic removal take limitDays. In the rejection, reasonSuffix stands directly before the full
 * stop and has to bring its own separator: ': no seats left' gives 'was not selected: no seats
 * left.', and an empty one gives 'was not selected.' The confirmation reminders put the number
 * after a colon, so that 1 reads as well as 5.
 */
export const ADMISSIONS_TEMPLATES = [
  enquiry({
    templateId: parent.applicationSubmitted,
    audience: 'parent',
    priority: 'normal',
    title: 'Application submitted',
    message: '{{applicationId}} for {{studentName}} received.',
  }),
  enquiry({
    templateId: parent.parentConfirmationRequired,
    audience: 'parent',
    priority: 'important',
    title: 'Please confirm your application',
    message: 'Confirm {{applicationId}} for {{studentName}} within {{days}} days to keep the seat.',
  }),
  enquiry({
    templateId: parent.applicationApproved,
    audience: 'parent',
    priority: 'success',
    title: 'Application approved',
    message: '{{applicationId}} for {{studentName}} has been approved.',
  }),
  enquiry({
    templateId: parent.applicationClosed,
    audience: 'parent',
    priority: 'normal',
    title: 'Application closed',
    message: '{{applicationId}} for {{studentName}} has been closed.',
  }),
  enquiry({
    templateId: parent.waitlistJoined,
    audience: 'parent',
    priority: 'normal',
    title: 'Added to the waitlist',
    message: '{{applicationId}} for {{studentName}} is on the waitlist for up to {{limitDays}} days.',
  }),
  enquiry({
    templateId: parent.waitlistDay80Reminder,
    audience: 'parent',
    priority: 'important',
    title: 'Waitlist reminder',
    message: '{{applicationId}} is on day {{day}} of the 90-day waitlist. 10 days remain.',
  }),
  enquiry({
    templateId: parent.waitlistReminderSent,
    audience: 'parent',
    priority: 'normal',
    title: 'Still on the waitlist',
    message: '{{applicationId}} is on day {{day}} of the {{limitDays}}-day waitlist.',
  }),
  enquiry({
    templateId: parent.waitlistRemoved,
    audience: 'parent',
    priority: 'normal',
    title: 'Removed from the waitlist',
    message: '{{applicationId}} for {{studentName}} is no longer on the waitlist.',
  }),
  enquiry({
    templateId: parent.waitlistAutoRemoved,
    audience: 'parent',
    priority: 'important',
    title: 'Waitlist time is over',
    message: '{{applicationId}} for {{studentName}} left the waitlist after {{limitDays}} days.',
  }),
  enquiry({
    templateId: parent.seatsAvailable,
    audience: 'parent',
    priority: 'important',
    title: 'Seats available',
    message: 'A seat is now available for {{applicationId}}. Open Admissions to continue.',
  }),
  enquiry({
    templateId: parent.correctionRequested,
    audience: 'parent',
    priority: 'important',
    title: 'Correction needed',
    message: 'Please correct {{applicationId}} for {{studentName}}: {{reason}}',
  }),
  enquiry({
    templateId: parent.correctionsSubmitted,
    audience: 'parent',
    priority: 'normal',
    title: 'Corrections submitted',
    message: 'The corrections to {{applicationId}} for {{studentName}} were received.',
  }),
  enquiry({
    templateId: parent.confirmationReminderMorning,
    audience: 'parent',
    priority: 'important',
    title: 'Confirmation pending',
    message: 'Please confirm {{applicationId}} for {{studentName}}. Days left to respond: {{remainingDays}}.',
  }),
  enquiry({
    templateId: parent.confirmationReminderEvening,
    audience: 'parent',
    priority: 'important',
    title: 'Confirmation still pending',
    message: '{{applicationId}} for {{studentName}} is not confirmed yet. Days left to respond: {{remainingDays}}.',
  }),
  application({
    templateId: parent.statusUpdate,
    audience: 'parent',
    priority: 'normal',
    title: 'Application update',
    message: '{{applicationId}} for {{studentName}} is now: {{statusLabel}}.',
  }),
  application({
    templateId: parent.interviewScheduled,
    audience: 'parent',
    priority: 'important',
    title: 'Interview or test scheduled',
    message: '{{applicationId}} for {{studentName}}: {{detail}}',
  }),
  application({
    templateId: parent.selected,
    audience: 'parent',
    priority: 'success',
    title: 'Selected for admission',
    message: '{{studentName}} ({{applicationId}}) has been selected for admission to {{instituteName}}.',
  }),
  application({
    templateId: parent.rejected,
    audience: 'parent',
    priority: 'important',
    title: 'Application not selected',
    message: '{{applicationId}} for {{studentName}} was not selected{{reasonSuffix}}.',
  }),
  application({
    templateId: parent.admissionCompleted,
    audience: 'parent',
    priority: 'success',
    title: 'Admission completed',
    message: 'Welcome to {{instituteName}}! The admission of {{studentName}} ({{applicationId}}) is complete.',
  }),
  application({
    templateId: parent.missingInformation,
    audience: 'parent',
    priority: 'important',
    title: 'Information missing',
    message: '{{applicationId}} for {{studentName}} cannot continue without this: {{reason}}',
  }),
]
