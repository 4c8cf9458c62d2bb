import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { parent, student, teacher } = NOTIFICATION_TEMPLATE_IDS.messages

const accounts = templateFamily({
  category: 'messages',
  version: '1.0.1',
  daysAgo: 60,
  whereUsed: ['Harbelle'],
})

const messages = templateFamily({
  category: 'messages',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Messages', 'Harbelle', 'Teacher portal'],
  deepLink: '/messages',
})

const newMessage = {
  priority: 'important',
  title: 'New message from {{senderName}}',
  message: '{{subjectPreview}}',
} as const

export const MESSAGES_TEMPLATES = [
  accounts({
    templateId: student.welcome,
    audience: 'student',
    priority: 'success',
    title: 'Welcome to {{instituteName}}',
    message: 'Your student account is ready. Open Harbelle to get started.',
  }),
  accounts({
    templateId: parent.linked,
    audience: 'parent',
    priority: 'success',
    version: '1.1.0',
    daysAgo: 45,
    title: 'Account linked',
    message: 'Your parent account is linked for {{studentName}}.',
  }),
  messages({ templateId: student.newMessage, audience: 'student', ...newMessage }),
  messages({ templateId: parent.newMessage, audience: 'parent', ...newMessage }),
  messages({ templateId: teacher.newMessage, audience: 'teacher', ...newMessage }),
]
