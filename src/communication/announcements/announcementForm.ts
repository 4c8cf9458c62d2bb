import type { ClassSectionAudienceOption } from '../../academics/audience/audience.ts'
import {
  type AudienceChoice,
  audienceChoiceOf,
  audienceError,
  audienceFields,
  EVERYBODY,
} from '../../academics/audience/audienceChoice.ts'
import { given } from '../../core/api/changes.ts'
import { DAY_MS } from '../../core/durations.ts'
import { toLocalDateKey } from '../../core/format/dates.ts'
import type { AnnouncementListItem } from '../../data/announcements.ts'

/** "pinned": as it is, for as long as it was to be. */
export type Pin = 'no' | 'pinned' | 'day' | 'week'

export const PIN_LABELS: Record<Pin, string> = {
  no: 'No',
  pinned: 'Keep pinned',
  day: 'Pin for 1 day',
  week: 'Pin for 1 week',
}

export interface AnnouncementForm extends AudienceChoice {
  title: string
  body: string
  /** "2026-06-15T09:30" of this device's clock; "" for none. */
  schedule: string
  pin: Pin
}

export const BLANK_ANNOUNCEMENT: AnnouncementForm = { ...EVERYBODY, title: '', body: '', schedule: '', pin: 'no' }

/** The minute of a time, as the picker takes it. */
export const localMinute = (time: Date) => `${toLocalDateKey(time)}T${time.toTimeString().slice(0, 5)}`

export function announcementForm(announcement: AnnouncementListItem): AnnouncementForm {
  const { title, body = '', audience, audienceScope, sectionId, status, scheduledAt, pinned } = announcement
  return {
    ...audienceChoiceOf({ audienceScope, audienceLabel: audience, sectionId }),
    title,
    body,
    schedule: status === 'scheduled' && scheduledAt ? localMinute(new Date(scheduledAt)) : '',
    pin: pinned ? 'pinned' : 'no',
  }
}

const hasOtherAudience = (one: AudienceChoice, other: AudienceChoice) =>
  one.audience !== other.audience ||
  one.classScope !== other.classScope ||
  one.sectionKeys.join() !== other.sectionKeys.join()

/**
 * Whoever corrects a word of a `record` answers for nothing else: its time may pass meanwhile, and it may be for a whole
 * class, which cannot be chosen here.
 */
export const announcementRules = (values: AnnouncementForm, record = BLANK_ANNOUNCEMENT) => ({
  title: !values.title.trim() && 'Enter a title.',
  sectionKeys: hasOtherAudience(values, record) && audienceError(values),
  schedule:
    values.schedule !== '' &&
    values.schedule !== record.schedule &&
    values.schedule < localMinute(new Date()) &&
    'Choose a time in the future.',
})

const pinFields = (pin: Pin) => {
  const days = { no: 0, pinned: 0, day: 1, week: 7 }[pin]
  return days > 0 ? { pinned: true, pinUntil: new Date(Date.now() + days * DAY_MS).toISOString() } : { pinned: false }
}

/** What is sent of the changed fields. An audience goes as a whole: its parts say nothing alone. */
export function announcementFields(
  changes: Partial<AnnouncementForm>,
  values: AnnouncementForm,
  options: readonly ClassSectionAudienceOption[],
) {
  const isOtherAudience = changes.audience ?? changes.classScope ?? changes.sectionKeys
  return {
    title: changes.title,
    body: changes.body,
    ...(isOtherAudience && audienceFields(values, options)),
    scheduledAt: given(changes.schedule, (schedule) => (schedule ? new Date(schedule).toISOString() : null)),
    ...given(changes.pin, pinFields),
  }
}
