/*
 * Defines the notices that follow a document request from receipt through approval or rejection to
 * the finished document.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { requester } = NOTIFICATION_TEMPLATE_IDS.documents

const documents = templateFamily({
  category: 'documents',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Documents', 'Harbelle parent'],
})

/**
 * The first three texts identify the request by requestId and documentLabel. The last two are
 * about the document itself and need studentName as well, and the final one no longer takes
 * requestId. The reason for a rejection ends its message, so the caller supplies the closing
 * punctuation.
 */
export const DOCUMENTS_TEMPLATES = [
  documents({
    templateId: requester.requestReceived,
    audience: 'parent',
    priority: 'normal',
    title: 'Document request received',
    message: 'Request {{requestId}} for {{documentLabel}} was received.',
  }),
  documents({
    templateId: requester.requestApproved,
    audience: 'parent',
    priority: 'important',
    title: 'Document request approved',
    message: 'Request {{requestId}} for {{documentLabel}} was approved.',
  }),
  documents({
    templateId: requester.requestRejected,
    audience: 'parent',
    priority: 'important',
    title: 'Document request rejected',
    message: 'Request {{requestId}} for {{documentLabel}} was rejected: {{reason}}',
  }),
  documents({
    templateId: requester.documentGenerated,
    audience: 'parent',
    priority: 'important',
    title: 'Document prepared',
    message: '{{documentLabel}} for {{studentName}} has been prepared (request {{requestId}}).',
  }),
  documents({
    templateId: requester.documentReady,
    audience: 'parent',
    priority: 'important',
    title: 'Document ready',
    message: '{{documentLabel}} for {{studentName}} is ready. Open Documents to get it.',
  }),
]
