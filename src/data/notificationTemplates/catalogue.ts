/*
 * Joins the module lists and the generic fallbacks into one array and derives the compile-time
 * types from it. The element types give the ids, and the texts found for an id give the variables
 * that a caller has to pass. A template whose list is not spread into the array is therefore
 * unknown to these types.
 */
import { buildGenericFallbackTemplates } from './genericTemplates.ts'
import { ADMISSIONS_TEMPLATES } from './modules/admissions.ts'
import { ANNOUNCEMENTS_TEMPLATES } from './modules/announcements.ts'
import { ATTENDANCE_TEMPLATES } from './modules/attendance.ts'
import { CAREERS_TEMPLATES } from './modules/careers.ts'
import { CERTIFICATES_TEMPLATES } from './modules/certificates.ts'
import { COMPLAINTS_TEMPLATES } from './modules/complaints.ts'
import { DOCUMENTS_TEMPLATES } from './modules/documents.ts'
import { EVENTS_TEMPLATES } from './modules/events.ts'
import { EXAMS_TEMPLATES } from './modules/exams.ts'
import { FEES_TEMPLATES } from './modules/fees.ts'
import { HOMEWORK_TEMPLATES } from './modules/homework.ts'
import { LEAVE_TEMPLATES } from './modules/leave.ts'
import { MESSAGES_TEMPLATES } from './modules/messages.ts'
import { SYSTEM_TEMPLATES } from './modules/system.ts'
import { TIMETABLE_TEMPLATES } from './modules/timetable.ts'
import { TRANSPORT_TEMPLATES } from './modules/transport.ts'
import type { VariablesOf } from './placeholders.ts'
import type { NotificationTemplate } from './template.ts'

/** Every template of the platform, in the order in which screens list them. The generic ones are last. */
export const NOTIFICATION_TEMPLATE_CATALOGUE = [
  ...ATTENDANCE_TEMPLATES,
  ...HOMEWORK_TEMPLATES,
  ...FEES_TEMPLATES,
  ...EXAMS_TEMPLATES,
  ...EVENTS_TEMPLATES,
  ...TRANSPORT_TEMPLATES,
  ...LEAVE_TEMPLATES,
  ...ANNOUNCEMENTS_TEMPLATES,
  ...MESSAGES_TEMPLATES,
  ...COMPLAINTS_TEMPLATES,
  ...ADMISSIONS_TEMPLATES,
  ...CAREERS_TEMPLATES,
  ...CERTIFICATES_TEMPLATES,
  ...DOCUMENTS_TEMPLATES,
  ...TIMETABLE_TEMPLATES,
  ...SYSTEM_TEMPLATES,
  ...buildGenericFallbackTemplates(),
]

type CatalogueTemplate = (typeof NOTIFICATION_TEMPLATE_CATALOGUE)[number]
export type TemplateId = CatalogueTemplate['templateId']

/**
 * Picks the texts of the templates whose id type covers Id. Template is a type parameter with a
 * default so that the conditional runs over the union one member at a time; tested as a whole, the
 * union could not be narrowed to one template. A generic id matches every fallback, as they share
 * one wide id type.
 */
type TextsOf<Id, Template = CatalogueTemplate> =
  Template extends NotificationTemplate<infer Own, infer Text> ? (Id extends Own ? Text : never) : never

/** The variables that a template needs. A missing one is a compile error. */
export type VariablesOfTemplate<Id extends TemplateId> = VariablesOf<TextsOf<Id>>
