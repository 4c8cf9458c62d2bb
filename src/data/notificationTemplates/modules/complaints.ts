/*
 * Defines one notice for each stage of a complaint, from submission to its resolution or
 * rejection, all addressed to parents.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { requester } = NOTIFICATION_TEMPLATE_IDS.complaints

const complaints = templateFamily({
  category: 'complaints',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Complaints', 'Harbelle parent'],
})

/**
 * The variable title is the heading of the complaint, not of the notice, whose own title is fixed
 * text. The quotation marks around it belong to the message, so the caller passes it without any.
 * Only the rejection also needs reason, which ends the message with no full stop after it, so the
 * caller's text decides the punctuation.
 */
export const COMPLAINTS_TEMPLATES = [
  complaints({
    templateId: requester.submitted,
    audience: 'parent',
    priority: 'normal',
    title: 'Complaint submitted',
    message: 'Your complaint "{{title}}" ({{complaintId}}) was submitted.',
  }),
  complaints({
    templateId: requester.received,
    audience: 'parent',
    priority: 'normal',
    title: 'Complaint received',
    message: 'The school has received your complaint "{{title}}" ({{complaintId}}).',
  }),
  complaints({
    templateId: requester.underReview,
    audience: 'parent',
    priority: 'important',
    title: 'Complaint under review',
    message: 'Your complaint "{{title}}" ({{complaintId}}) is being reviewed.',
  }),
  complaints({
    templateId: requester.resolved,
    audience: 'parent',
    priority: 'important',
    title: 'Complaint resolved',
    message: 'Your complaint "{{title}}" ({{complaintId}}) has been resolved.',
  }),
  complaints({
    templateId: requester.rejected,
    audience: 'parent',
    priority: 'important',
    title: 'Complaint rejected',
    message: 'Your complaint "{{title}}" ({{complaintId}}) was rejected: {{reason}}',
  }),
]
