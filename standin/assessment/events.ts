/*
 * Serves the events of an institute, both calendar dates and school events, and notifies their
 * audience. Creating, changing and listing go through `resource`, while publishing and cancelling
 * have handlers of their own that can be repeated without a second notification. Only published
 * events cause notifications, and a cancelled event stays stored but is hidden from lists by
 * default.
 */
import type { EventDto } from '../../src/data/events.ts'
import { audienceOf, notify } from '../communication/notify.ts'
import type { Api, Call } from '../kit/api.ts'
import { anything, clock, day, fixed, flag, idOf, nullable, oneOf, orElse, text } from '../kit/body.ts'
import { type SortKey, sortedBy } from '../kit/lists.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'

const note = orElse(nullable(text({ min: 0 })), null)
const time = orElse(nullable(clock), null)

/**
 * Events of one day are ordered by start time. One without a time uses the empty text, which is
 * less than a text such as "09:00".
 */
const byStart = ({ startsOn, startTime }: EventDto): SortKey => [startsOn, startTime ?? '']

function tell(world: World, event: EventDto, title: string, body = event.description ?? '') {
  const { instituteId, source } = event
  const deepLink = source === 'calendar' ? '/calendar' : '/events'
  notify(
    world,
    { instituteId, title, body, category: 'events', priority: 'normal', deepLink },
    audienceOf(world, event),
  )
}

/**
 * Returns the event's end date. If a change moves the start past the stored end without giving a new end, returns null,
 * because the event is then one day long.
 */
function endOf({ startsOn }: EventDto, previous: EventDto | null, endsOn: string | null | undefined) {
  // With an event from the 10th to the 12th, a start on the 11th keeps the end, and a start on the
  // 15th gives null. Dates are compared as text, which needs the year first, then month and day.
  if (endsOn === undefined) return previous?.endsOn && previous.endsOn >= startsOn ? previous.endsOn : null
  if (endsOn !== null && endsOn < startsOn) throw invalid('End date must be on or after start date')
  return endsOn
}

function publish(call: Call) {
  const event = call.record(call.world.events)
  // This comes before the check for cancelled events, so a published event that was cancelled
  // later is returned unchanged and not refused.
  if (event.published) return event
  if (event.cancelled) throw conflict('This event is cancelled.')
  tell(call.world, event, event.title)
  return call.world.events.change(event.id, { published: true })
}

function cancel(call: Call) {
  const event = call.record(call.world.events)
  // The reason defaults to an empty text and not to undefined, because `tell` would otherwise send
  // the event's description as the body.
  const { cancellationReason = '' } = call.change({ cancellationReason: text({ min: 0 }) })
  if (event.cancelled) return event
  if (event.published) tell(call.world, event, `Cancelled: ${event.title}`, cancellationReason)
  return call.world.events.change(event.id, { cancelled: true, cancellationReason: cancellationReason || null })
}

export function events(api: Api) {
  api.get('/events/calendar', (call) =>
    sortedBy(call.world.events.where({ instituteId: call.institute(), source: 'calendar', cancelled: false }), byStart),
  )
  api.post('/events/:id/publish', publish)
  api.post('/events/:id/cancel', cancel)

  resource(api, {
    path: '/events',
    records: 'events',
    body: {
      title: text({ max: 200 }),
      kind: oneOf('holiday', 'exam', 'meeting', 'function', 'custom'),
      source: oneOf('calendar', 'events'),
      startsOn: day,
      customKindLabel: note,
      startTime: time,
      endTime: time,
      audienceScope: orElse(oneOf('all', 'students', 'parents', 'teachers', 'classes'), 'all'),
      audienceLabel: note,
      classId: orElse(nullable(idOf('classes')), null),
      sectionId: orElse(nullable(idOf('sections')), null),
      location: note,
      description: note,
      reminder: orElse(oneOf('none', 'one_hour', 'one_day', 'one_week_one_day'), 'none'),
      bannerAssetPath: note,
      registrationRequired: orElse(flag, false),
      recurrence: orElse(anything, null),
      published: fixed(orElse(flag, false)),
    },
    besides: { endsOn: orElse(nullable(day), null) },
    fresh: () => ({ endsOn: null, rsvpCount: null, cancelled: false, cancellationReason: null }),
    filters: ['source', 'kind', 'published'],
    // Reads the query once and returns the test for each event. An event matches if it overlaps
    // the period: from the 10th to the 20th, one lasting from the 8th to the 12th is listed, but a
    // single day on the 8th is not.
    narrow: ({ query }) => {
      const [from, to, cancelledToo] = ['from', 'to', 'include_cancelled'].map(query)
      return ({ startsOn, endsOn, cancelled }) =>
        (!cancelled || cancelledToo === 'true') && (!from || (endsOn ?? startsOn) >= from) && (!to || startsOn <= to)
    },
    order: byStart,
    // `endsOn` is in `besides` and not in `body`, so that `endOf` can tell an end that was not
    // sent (undefined) from one that was cleared (null).
    settle: (next, previous, _, { endsOn }) => ({
      ...next,
      endsOn: endOf(next, previous, endsOn),
      customKindLabel: next.kind === 'custom' ? next.customKindLabel : null,
    }),
    // Notifies only for an event that is created as published. Later edits have a `previous` and
    // stay silent, and `publish` sends its own notification.
    saved: (event, previous, { world }) => {
      if (event.published && !previous) tell(world, event, event.title)
    },
    remove: () => {},
  })
}
