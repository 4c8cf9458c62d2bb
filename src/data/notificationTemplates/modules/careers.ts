/*
 * Defines what students are told about a job application, from submission to the steps before they
 * join. One family supplies the shared fields, and each entry adds its id and texts. The texts use
 * applicationId and jobTitle throughout, and some also need the institute, a detail or a status
 * label.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { student } = NOTIFICATION_TEMPLATE_IDS.careers

/**
 * The deepLink here serves the entries that give none of their own; the notice about a submitted
 * application passes '/careers' instead.
 */
const careers = templateFamily({
  category: 'careers',
  version: '1.0.0',
  daysAgo: 30,
  whereUsed: ['Admin Careers', 'Harbelle student'],
  deepLink: '/careers/applications',
})

/**
 * The variable detail follows a full stop in the interview text, so it has to read as a sentence
 * of its own. In the onboarding text it follows a colon.
 */
export const CAREERS_TEMPLATES = [
  careers({
    templateId: student.applicationSubmitted,
    audience: 'student',
    priority: 'success',
    title: 'Application submitted',
    message: 'Your application {{applicationId}} for {{jobTitle}} at {{instituteName}} has been submitted.',
    deepLink: '/careers',
  }),
  careers({
    templateId: student.shortlisted,
    audience: 'student',
    priority: 'important',
    title: 'You are shortlisted',
    message: '{{instituteName}} has shortlisted you for {{jobTitle}} ({{applicationId}}).',
  }),
  careers({
    templateId: student.interview,
    audience: 'student',
    priority: 'important',
    title: 'Interview scheduled',
    message: 'Interview for {{jobTitle}} at {{instituteName}} ({{applicationId}}). {{detail}}',
  }),
  careers({
    templateId: student.selected,
    audience: 'student',
    priority: 'success',
    title: 'You are selected',
    message: 'Congratulations! {{instituteName}} has selected you for {{jobTitle}} ({{applicationId}}).',
  }),
  careers({
    templateId: student.rejected,
    audience: 'student',
    priority: 'important',
    title: 'Application not selected',
    message: 'Your application {{applicationId}} for {{jobTitle}} at {{instituteName}} was not selected.',
  }),
  careers({
    templateId: student.onboarding,
    audience: 'student',
    priority: 'important',
    title: 'Next step before you join',
    message: '{{jobTitle}} at {{instituteName}} ({{applicationId}}): {{detail}}',
  }),
  careers({
    templateId: student.statusUpdate,
    audience: 'student',
    priority: 'normal',
    title: 'Application update',
    message: 'Your application {{applicationId}} for {{jobTitle}} is now: {{statusLabel}}.',
  }),
]
