import { buildGenericFallbackTemplates } from './genericTemplates.ts'
import type { VariablesOf } from './placeholders.ts'
import type { NotificationTemplate } from './template.ts'
import { CERTIFICATES_TEMPLATES } from './templates/certificates.ts'
import { EVENTS_TEMPLATES } from './templates/events.ts'
import { EXAMS_TEMPLATES } from './templates/exams.ts'
import { TIMETABLE_TEMPLATES } from './templates/timetable.ts'

/** Every template of the platform, in the order in which screens list them. The generic ones stand last. */
export const NOTIFICATION_TEMPLATE_CATALOGUE = [
  ...EXAMS_TEMPLATES,
  ...EVENTS_TEMPLATES,
  ...CERTIFICATES_TEMPLATES,
  ...TIMETABLE_TEMPLATES,
  ...buildGenericFallbackTemplates(),
]

type CatalogueTemplate = (typeof NOTIFICATION_TEMPLATE_CATALOGUE)[number]
export type TemplateId = CatalogueTemplate['templateId']

type TextsOf<Id, Template = CatalogueTemplate> =
  Template extends NotificationTemplate<infer Own, infer Text> ? (Id extends Own ? Text : never) : never

/** Who fills a template and forgets a variable gets an error from the compiler. */
export type VariablesOfTemplate<Id extends TemplateId> = VariablesOf<TextsOf<Id>>
