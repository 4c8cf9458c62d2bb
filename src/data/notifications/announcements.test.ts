import { expect, test } from 'vitest'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { audienceLabel } from '../classes/audienceLabel.ts'
import { ageLabel } from '../people/ageLabel.ts'
import { type AnnouncementDto, announcementDtosToItems, announcementWhenLabel } from './announcements.ts'

const now = Date.parse('2026-06-15T06:00:00.000Z')
const before = (minutes: number) => new Date(now - minutes * 60_000).toISOString()

test.each([
  ['soon', '—'],
  [null, '—'],
  [before(-1), 'Just now'],
  [before(1.5), '1m ago'],
  [before(90), '1h ago'],
  [before(25 * 60), 'yesterday'],
  [before(48 * 60), '2d ago'],
  [before(8 * 1440), '7 Jun 2026'],
])('the age of %s is "%s"', (time, label) => {
  expect(ageLabel(time, now)).toBe(label)
  if (time !== before(-1)) expect(announcementWhenLabel(time, now)).toBe(label)
})

test('announcements tell when and for whom, and archived ones are gone', () => {
  const tomorrow = new Date(Date.now() + 86_400_000).toISOString()
  const announcement = (fields: Partial<AnnouncementDto>) => ({ body: null, ...fields }) as AnnouncementDto
  const items = announcementDtosToItems([
    announcement({ status: 'scheduled', scheduledAt: tomorrow, audienceLabel: ' Class 10 ' }),
    announcement({ status: 'archived' }),
    // Published a few seconds in the future, as if the service's clock were a little ahead.
    announcement({
      status: 'published',
      publishedAt: new Date(Date.now() + 5000).toISOString(),
      audienceScope: 'parents',
    }),
    announcement({ status: 'draft', createdAt: tomorrow }),
  ])
  expect(items.map(({ when, audience }) => [when, audience])).toEqual([
    [`Scheduled · ${shortMoment(tomorrow)}`, 'Class 10'],
    ['Just now', 'Parents'],
    ['—', 'All'],
  ])
})

test.each(['Classes · Class 10 · A', 'Classes · Class 10 · Sec A'])('"%s" is shown with "Sec"', (audience) => {
  expect(audienceLabel({ audienceScope: 'classes', audienceLabel: audience })).toBe('Classes · Class 10 · Sec A')
})
