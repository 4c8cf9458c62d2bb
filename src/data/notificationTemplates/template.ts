import type { IsoTime } from '../../core/api/wireTypes.ts'
import { currentDate } from '../../core/timing/clock.ts'
import type { NotificationPriority, TavrinNotificationCategory } from '../notifications/notificationWords.ts'
import { extractTemplatePlaceholders } from './placeholders.ts'

/** The subjects under which the notification centre offers templates. */
export const NOTIFICATION_FEATURES = [
  'admissions',
  'attendance',
  'fees',
  'transport',
  'events',
  'messages',
  'careers',
] as const
export type NotificationFeature = (typeof NOTIFICATION_FEATURES)[number]

export const NOTIFICATION_AUDIENCES = ['parent', 'student', 'teacher', 'institute', 'admin'] as const
export type NotificationAudience = (typeof NOTIFICATION_AUDIENCES)[number]

/** One version of a text that the platform sends. */
export interface NotificationTemplate<Id extends string = string, Text extends string = string> {
  /** "fees.parent.fee_due" */
  templateId: Id
  category: TavrinNotificationCategory
  audience: NotificationAudience
  /** Title and message hold {{placeholders}}. Their exact texts tell the compiler which variables they need. */
  title: Text
  message: Text
  priority: NotificationPriority
  status: 'published' | 'draft' | 'archived'
  /** "1.4.0" */
  version: string
  description?: string
  /** The screens and apps that send or show the notification. */
  whereUsed: readonly string[]
  updatedAt?: IsoTime
  deepLink: string
  allowedVariables: readonly string[]
}

/** All apps of the platform follow these links; some of the pages exist in other apps only. */
const DEFAULT_TEMPLATE_DEEP_LINKS: Readonly<Record<TavrinNotificationCategory, string>> = {
  attendance: '/attendance',
  homework: '/homework',
  fees: '/fees',
  exams: '/exams',
  events: '/events',
  transport: '/transport',
  leave: '/leave',
  announcements: '/announcements',
  messages: '/notifications',
  complaints: '/complaints',
  admissions: '/admissions',
  careers: '/careers',
  certificates: '/certificates',
  documents: '/documents',
  timetable: '/timetable',
  system: '/notifications',
  korvo: '/notifications',
}

type TemplateEntry<Id extends string, Text extends string> = Omit<
  NotificationTemplate<Id, Text>,
  'allowedVariables' | 'deepLink'
> &
  Partial<Pick<NotificationTemplate, 'allowedVariables' | 'deepLink'>>

/** Fills in `allowedVariables` and `deepLink` if the entry has none. */
export function defineNotificationTemplate<const Id extends string, const Text extends string>(
  entry: TemplateEntry<Id, Text>,
): NotificationTemplate<Id, Text> {
  return {
    ...entry,
    allowedVariables: entry.allowedVariables ?? extractTemplatePlaceholders(entry.title, entry.message),
    deepLink: entry.deepLink ?? DEFAULT_TEMPLATE_DEEP_LINKS[entry.category],
  }
}

interface SharedByFamily
  extends Pick<TemplateEntry<string, string>, 'category' | 'version' | 'whereUsed' | 'deepLink'> {
  /** When the texts were last changed, counted back from the start of the application. */
  daysAgo: number
}

type FamilyEntry<Id extends string, Text extends string> = Partial<SharedByFamily> &
  Pick<TemplateEntry<Id, Text>, 'templateId' | 'audience' | 'priority' | 'title' | 'message'> &
  Partial<Pick<NotificationTemplate, 'status' | 'allowedVariables'>>

/** Returns a function that defines templates with common fields, so that each entry only gives its own. */
export function templateFamily(shared: SharedByFamily) {
  return <const Id extends string, const Text extends string>(entry: FamilyEntry<Id, Text>) => {
    const { daysAgo, ...template } = { status: 'published' as const, ...shared, ...entry }
    return defineNotificationTemplate<Id, Text>({ ...template, updatedAt: daysAgoIso(daysAgo) })
  }
}

function daysAgoIso(days: number): IsoTime {
  const date = currentDate()
  date.setDate(date.getDate() - days)
  return date.toISOString()
}

const isNotificationFeature = (word: string): word is NotificationFeature =>
  NOTIFICATION_FEATURES.some((feature) => feature === word)

export function templateCategoryToFeature(category: string): NotificationFeature {
  if (category === 'exams') return 'events'
  return isNotificationFeature(category) ? category : 'messages'
}

/** Drivers belong to the audience "institute". */
export const normalizeTemplateAudience = (audience: string | null | undefined): string =>
  !audience || audience === 'driver' ? 'institute' : audience
