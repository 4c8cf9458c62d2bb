import { expect, test, vi } from 'vitest'
import { type AnnouncementForm, announcementFields, announcementRules, BLANK_ANNOUNCEMENT } from './announcementForm.ts'

test.each<[string, Partial<AnnouncementForm>, object]>([
  ['a corrected title alone', { title: 'Sports day' }, { title: 'Sports day' }],
  [
    'an audience as a whole',
    { audience: 'Teachers' },
    { audienceScope: 'teachers', audienceLabel: 'Teachers', classId: null, sectionId: null },
  ],
  ['a schedule that was given up', { schedule: '' }, { scheduledAt: null }],
  ['a pin for a week', { pin: 'week' }, { pinned: true, pinUntil: '2026-06-22T06:00:00.000Z' }],
  ['the end of a pin', { pin: 'no' }, { pinned: false }],
])('an edit sends %s', (_, changes, fields) => {
  vi.useFakeTimers({ now: Date.parse('2026-06-15T06:00:00.000Z') })
  expect(announcementFields(changes, { ...BLANK_ANNOUNCEMENT, ...changes }, [])).toEqual(fields)
  vi.useRealTimers()
})

test('a class must be chosen, except when editing the text of an announcement for a whole class', () => {
  const forClass: AnnouncementForm = { ...BLANK_ANNOUNCEMENT, title: 'Lab coats', audience: 'Classes' }
  expect(announcementRules(forClass).sectionKeys).toBe('Choose the class.')
  expect(announcementRules(forClass, { ...forClass, title: 'Lab cots' }).sectionKeys).toBe(false)
})
