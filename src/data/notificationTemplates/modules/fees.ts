/*
 * Defines what parents are told about a fee, from the moment it is added to the receipt for its
 * payment.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { parent } = NOTIFICATION_TEMPLATE_IDS.fees

const fees = templateFamily({
  category: 'fees',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Fees', 'Harbelle parent'],
})

/**
 * The texts contain no currency sign, so amount has to arrive fully formatted. The due notice, the
 * reminder and the overdue notice take the same three variables, feeLabel, amount and dueDate, and
 * differ in wording; the overdue one also has the priority 'critical'. The payment notice names
 * the student instead of a date, and the receipt notice needs receiptId.
 */
export const FEES_TEMPLATES = [
  fees({
    templateId: parent.feeAdded,
    audience: 'parent',
    priority: 'normal',
    title: 'Fee added',
    message: '{{feeLabel}} ({{amount}}) has been added for {{studentName}}.',
  }),
  fees({
    templateId: parent.feeDue,
    audience: 'parent',
    priority: 'important',
    title: 'Fee due',
    message: '{{feeLabel}} of {{amount}} is due by {{dueDate}}.',
  }),
  fees({
    templateId: parent.dueReminder,
    audience: 'parent',
    priority: 'important',
    title: 'Fee reminder',
    message: 'Please pay {{feeLabel}} of {{amount}} by {{dueDate}}.',
  }),
  fees({
    templateId: parent.overdue,
    audience: 'parent',
    priority: 'critical',
    title: 'Fee overdue',
    message: '{{feeLabel}} of {{amount}} was due by {{dueDate}} and has not been paid.',
  }),
  fees({
    templateId: parent.paymentReceived,
    audience: 'parent',
    priority: 'success',
    title: 'Payment received',
    message: '{{amount}} received for {{feeLabel}} of {{studentName}}.',
  }),
  fees({
    templateId: parent.receiptAvailable,
    audience: 'parent',
    priority: 'success',
    title: 'Receipt available',
    message: 'Receipt {{receiptId}} for {{feeLabel}} ({{amount}}) is ready.',
  }),
]
