/*
 * Defines the single template for announcements, whose title and message come wholly from the
 * caller's variables.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const announcements = templateFamily({
  category: 'announcements',
  version: '2.3.0',
  daysAgo: 1,
  whereUsed: ['Admin Announcements', 'Harbelle', 'Teacher portal'],
})

/**
 * allowedVariables lists four names that the texts do not use: sender, audience, priority and
 * attachmentName.
 */
export const ANNOUNCEMENTS_TEMPLATES = [
  announcements({
    templateId: NOTIFICATION_TEMPLATE_IDS.announcements.audience.broadcast,
    audience: 'institute',
    priority: 'normal',
    title: '{{headline}}',
    message: '{{bodyPreview}}',
    deepLink: '/notifications',
    allowedVariables: ['headline', 'bodyPreview', 'sender', 'audience', 'priority', 'attachmentName'],
  }),
]
