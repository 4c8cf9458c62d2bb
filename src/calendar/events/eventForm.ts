import type { ClassSectionAudienceOption } from '../../academics/audience/audience.ts'
import {
  type AudienceChoice,
  audienceError,
  audienceFields,
  EVERYBODY,
} from '../../academics/audience/audienceChoice.ts'
import { given } from '../../core/api/changes.ts'
import { textOrNull } from '../../core/format/textOrNull.ts'
import {
  EVENT_REMINDER_LABELS,
  type EventKind,
  type EventListItem,
  type EventReminder,
  UNKNOWN_LOCATION,
} from '../../data/events.ts'
import { splitDateTimeValue } from '../../shell/kit/dates/dateTimeValue.ts'

export const EVENT_TYPE_OPTIONS = [
  { value: 'function', label: 'Function' },
  { value: 'meeting', label: 'Meeting' },
  { value: 'exam', label: 'Exam' },
  { value: 'holiday', label: 'Holiday' },
] as const

export const EVENT_REMINDERS: readonly EventReminder[] = ['one_day', 'one_hour', 'one_week_one_day', 'none']

export interface EventForm extends AudienceChoice {
  title: string
  /** One of the fixed types, or "custom". */
  type: string
  customType: string
  /** "2026-06-15T09:30" */
  start: string
  end: string
  location: string
  description: string
  reminder: EventReminder
  banner: 'auto' | 'upload' | 'none'
  bannerImage: File | null
}

export const BLANK_EVENT: EventForm = {
  title: '',
  type: '',
  customType: '',
  start: '',
  end: '',
  ...EVERYBODY,
  location: '',
  description: '',
  reminder: 'one_day',
  banner: 'auto',
  bannerImage: null,
}

const isFixedType = (type: string) => EVENT_TYPE_OPTIONS.some(({ value }) => value === type)

/**
 * The form values of an existing event. Date and audience have to be chosen again, because the list row has them only
 * as text.
 */
export const eventForm = ({ title, type, location, description = '', reminder }: EventListItem): EventForm => ({
  ...BLANK_EVENT,
  title,
  type: isFixedType(type) ? type : 'custom',
  customType: isFixedType(type) ? '' : type,
  location: location === UNKNOWN_LOCATION ? '' : location,
  description,
  reminder: EVENT_REMINDERS.find((code) => EVENT_REMINDER_LABELS[code] === reminder) ?? 'one_day',
})

/** `type` is a fixed type such as "meeting", or the text of a custom one. */
export function eventKindFromTypeLabel(type: string): { kind: EventKind; customKindLabel: string | null } {
  const fixed = EVENT_TYPE_OPTIONS.find(({ value }) => value === type)
  return fixed ? { kind: fixed.value, customKindLabel: null } : { kind: 'custom', customKindLabel: type }
}

export const eventRules = (values: EventForm) => ({
  title: !values.title.trim() && 'Enter a title.',
  type: !values.type && 'Select an event type.',
  customType: values.type === 'custom' && !values.customType.trim() && 'Enter the type of the event.',
  start: !values.start && 'Choose when it starts.',
  end: values.end !== '' && values.end < values.start && 'The end cannot be before the start.',
  sectionKeys: audienceError(values),
  bannerImage: values.banner === 'upload' && !values.bannerImage && 'Choose an image.',
})

/** The event's times and audience. Throws an error with the reason if the audience is not possible. */
export function eventSchedule(values: EventForm, options: readonly ClassSectionAudienceOption[]) {
  const [start, end] = [splitDateTimeValue(values.start), splitDateTimeValue(values.end)]
  return {
    startsOn: start.date,
    endsOn: end.date && end.date !== start.date ? end.date : null,
    startTime: start.time || null,
    endTime: end.time || null,
    ...audienceFields(values, options),
  }
}

/** Converts the form's text fields to the service's fields. Fields that are missing stay missing. */
export const eventDetails = ({ title, location, description, reminder }: Partial<EventForm>) => ({
  title,
  location: given(location, textOrNull),
  description: given(description, textOrNull),
  reminder,
})

export const eventKind = ({ type, customType }: EventForm) =>
  eventKindFromTypeLabel(type === 'custom' ? customType.trim() : type)
