/*
 * Defines the homework notices for students and their parents. New, nearly due and overdue
 * homework has one template for each of the two, while the notices on whether it was handed in go
 * to parents alone.
 */
import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { parent, student } = NOTIFICATION_TEMPLATE_IDS.homework

const homework = templateFamily({
  category: 'homework',
  version: '1.3.2',
  daysAgo: 21,
  whereUsed: ['Teacher portal', 'Harbelle'],
})

/**
 * In the paired templates the message is identical and only the parent's title adds studentName,
 * so the parent variant needs one variable more. A change to one message of a pair has to be
 * repeated in the other, because nothing here links them. The variable title is the name of the
 * homework: subject 'Maths', title 'Fractions' and dueDate '5 May' give 'Maths: Fractions due 5
 * May.'
 */
export const HOMEWORK_TEMPLATES = [
  homework({
    templateId: student.assigned,
    audience: 'student',
    priority: 'normal',
    title: 'New homework',
    message: '{{subject}}: {{title}} due {{dueDate}}.',
  }),
  homework({
    templateId: parent.assigned,
    audience: 'parent',
    priority: 'normal',
    title: 'New homework · {{studentName}}',
    message: '{{subject}}: {{title}} due {{dueDate}}.',
  }),
  homework({
    templateId: parent.reminder,
    audience: 'parent',
    priority: 'important',
    title: 'Homework due soon · {{studentName}}',
    message: '{{subject}}: {{title}} is due by {{dueDate}}.',
  }),
  homework({
    templateId: student.reminder,
    audience: 'student',
    priority: 'important',
    title: 'Homework due soon',
    message: '{{subject}}: {{title}} is due by {{dueDate}}.',
  }),
  homework({
    templateId: parent.submitted,
    audience: 'parent',
    priority: 'success',
    title: 'Homework submitted',
    message: '{{studentName}} has handed in {{subject}}: {{title}}.',
  }),
  homework({
    templateId: parent.notSubmitted,
    audience: 'parent',
    priority: 'important',
    title: 'Homework not submitted',
    message: '{{studentName}} has not handed in {{subject}}: {{title}} (due {{dueDate}}).',
  }),
  homework({
    templateId: parent.duePassed,
    audience: 'parent',
    priority: 'important',
    title: 'Homework overdue · {{studentName}}',
    message: '{{subject}}: {{title}} was due {{dueDate}}.',
  }),
  homework({
    templateId: student.duePassed,
    audience: 'student',
    priority: 'important',
    title: 'Homework overdue',
    message: '{{subject}}: {{title}} was due {{dueDate}}.',
  }),
]
