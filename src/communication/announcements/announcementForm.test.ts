import { expect, test, vi } from 'vitest'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { isSecretField } from '../../core/secretWords.ts'
import { type AnnouncementForm, announcementFields, announcementRules, BLANK_ANNOUNCEMENT } from './announcementForm.ts'

test.each<[string, Partial<AnnouncementForm>, object]>([
  ['a corrected title alone', { title: 'Sports day' }, { title: 'Sports day' }],
  [
    'an audience as a whole',
    { audience: 'Teachers' },
    { audienceScope: 'teachers', audienceLabel: 'Teachers', classId: null, sectionId: null },
  ],
  ['a schedule that was given up', { schedule: '' }, { scheduledAt: null }],
  ['a pin for a week', { pinning: 'week' }, { pinned: true, pinUntil: '2026-06-22T06:00:00.000Z' }],
  ['the end of a pin', { pinning: 'no' }, { pinned: false }],
])('an edit sends %s', (_, changes, fields) => {
  vi.useFakeTimers({ now: Date.parse('2026-06-15T06:00:00.000Z') })
  expect(announcementFields(changes, { ...BLANK_ANNOUNCEMENT, ...changes }, [])).toEqual(fields)
  vi.useRealTimers()
})

test('no field is taken for a PIN, which would be missing when the form is restored', () => {
  expect(Object.keys(BLANK_ANNOUNCEMENT).filter(isSecretField)).toEqual([])
})

test('an announcement is scheduled by the clocks of the institute, also on a device with another time zone', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles')
  const changes = { schedule: '2026-06-15T09:30' }
  const { scheduledAt } = announcementFields(changes, { ...BLANK_ANNOUNCEMENT, ...changes }, [])
  expect(scheduledAt).toBe('2026-06-15T04:00:00.000Z')
  expect(shortMoment(scheduledAt)).toBe('15 Jun, 09:30 am')
  vi.unstubAllEnvs()
})

test('a class must be chosen, except when editing the text of an announcement for a whole class', () => {
  const forClass: AnnouncementForm = { ...BLANK_ANNOUNCEMENT, title: 'Lab coats', audience: 'Classes' }
  expect(announcementRules(forClass).sectionKeys).toBe('Choose the class.')
  expect(announcementRules(forClass, { ...forClass, title: 'Lab cots' }).sectionKeys).toBe(false)
})
