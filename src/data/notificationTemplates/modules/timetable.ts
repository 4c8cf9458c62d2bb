import { templateFamily } from '../template.ts'
import { NOTIFICATION_TEMPLATE_IDS } from '../templateIds.ts'

const { audience } = NOTIFICATION_TEMPLATE_IDS.timetable

const timetable = templateFamily({
  category: 'timetable',
  version: '1.0.0',
  daysAgo: 1,
  whereUsed: ['Admin Timetable', 'Harbelle', 'Teacher portal'],
})

export const TIMETABLE_TEMPLATES = [
  timetable({
    templateId: audience.published,
    audience: 'institute',
    priority: 'important',
    title: 'Timetable published',
    message: '{{classLabel}} timetable is now live ({{termLabel}}).',
  }),
  timetable({
    templateId: audience.changed,
    audience: 'institute',
    priority: 'important',
    title: 'Timetable changed',
    message: '{{classLabel}} timetable has changed: {{changeSummary}}',
  }),
  timetable({
    templateId: audience.importantChange,
    audience: 'institute',
    priority: 'critical',
    title: 'Important timetable change',
    message: '{{classLabel}}: {{changeSummary}} Please check the timetable today.',
  }),
]
