import type { ClassSectionAudienceOption } from '../../academics/audience/audience.ts'
import {
  type AudienceChoice,
  audienceChoiceOf,
  audienceError,
  audienceFields,
  EVERYBODY,
} from '../../academics/audience/audienceChoice.ts'
import { given } from '../../core/api/changes.ts'
import { instituteMinute, timeOfInstituteMinute } from '../../core/format/dates.ts'
import { currentDate, currentTime } from '../../core/timing/clock.ts'
import { DAY_MS } from '../../core/timing/durations.ts'
import type { AnnouncementListItem } from '../../data/notifications/announcements.ts'

/** "pinned" keeps the current pin and its end date. */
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
  /** "2026-06-15T09:30" by the clocks of the institute; "" for none. */
  schedule: string
  pinning: Pin
}

export const BLANK_ANNOUNCEMENT: AnnouncementForm = { ...EVERYBODY, title: '', body: '', schedule: '', pinning: 'no' }

export function announcementForm(announcement: AnnouncementListItem): AnnouncementForm {
  const { title, body = '', audience, audienceScope, sectionId, status, scheduledAt, pinned } = announcement
  return {
    ...audienceChoiceOf({ audienceScope, audienceLabel: audience, sectionId }),
    title,
    body,
    schedule: status === 'scheduled' && scheduledAt ? instituteMinute(new Date(scheduledAt)) : '',
    pinning: pinned ? 'pinned' : 'no',
  }
}

const hasOtherAudience = (one: AudienceChoice, other: AudienceChoice) =>
  one.audience !== other.audience ||
  one.classScope !== other.classScope ||
  one.sectionKeys.join() !== other.sectionKeys.join()

/**
 * Error messages for the form. When an existing `record` is edited, its audience and schedule are checked only if they
 * were changed: the scheduled time may have passed, and the audience may be a whole class, which this form cannot
 * select.
 */
export const announcementRules = (values: AnnouncementForm, record = BLANK_ANNOUNCEMENT) => ({
  title: !values.title.trim() && 'Enter a title.',
  sectionKeys: hasOtherAudience(values, record) && audienceError(values),
  schedule:
    values.schedule !== '' &&
    values.schedule !== record.schedule &&
    values.schedule < instituteMinute(currentDate()) &&
    'Choose a time in the future.',
})

const pinFields = (pin: Pin) => {
  const days = { no: 0, pinned: 0, day: 1, week: 7 }[pin]
  return days > 0
    ? { pinned: true, pinUntil: new Date(currentTime() + days * DAY_MS).toISOString() }
    : { pinned: false }
}

/** The changed fields as the service expects them. Audience fields depend on each other, so they are sent together. */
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
    scheduledAt: given(changes.schedule, (schedule) =>
      schedule ? timeOfInstituteMinute(schedule).toISOString() : null,
    ),
    ...given(changes.pinning, pinFields),
  }
}
