import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { institute } = NOTIFICATION_TEMPLATE_IDS.system

const system = templateFamily({
  category: 'system',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Notification Center'],
})

export const SYSTEM_TEMPLATES = [
  system({
    templateId: institute.opsCritical,
    audience: 'institute',
    priority: 'critical',
    daysAgo: 28,
    title: 'Alert: {{title}}',
    message: '{{message}}',
  }),
  system({
    templateId: institute.securityEvent,
    audience: 'admin',
    priority: 'critical',
    title: 'Security event',
    message: '{{message}}',
  }),
  system({
    templateId: institute.accountSecurityChange,
    audience: 'admin',
    priority: 'important',
    title: 'Security setting updated',
    message: '{{message}}',
  }),
  system({
    templateId: institute.maintenance,
    audience: 'institute',
    priority: 'important',
    title: 'Planned maintenance',
    message: '{{message}}',
  }),
  system({
    templateId: institute.systemWarning,
    audience: 'institute',
    priority: 'important',
    title: 'System warning: {{title}}',
    message: '{{message}}',
  }),
]
