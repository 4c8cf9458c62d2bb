/*
 * Defines the two notices about a certificate, one when it is issued and one when it can be
 * viewed.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { recipient } = NOTIFICATION_TEMPLATE_IDS.certificates

const certificates = templateFamily({
  category: 'certificates',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Certificates', 'Harbelle'],
})

/**
 * numberPart follows 'issued' without a space, so it has to start with one: ' (no. 12)' gives 'was
 * issued (no. 12).', and an empty one gives 'was issued.'
 */
export const CERTIFICATES_TEMPLATES = [
  certificates({
    templateId: recipient.issued,
    audience: 'student',
    priority: 'important',
    title: 'Certificate issued',
    message: '{{certificateName}} was issued{{numberPart}}.',
    allowedVariables: ['certificateName', 'numberPart', 'studentName', 'certificateId'],
  }),
  certificates({
    templateId: recipient.published,
    audience: 'student',
    priority: 'important',
    title: 'Certificate published',
    message: '{{certificateName}} is ready to view and download.',
  }),
]
