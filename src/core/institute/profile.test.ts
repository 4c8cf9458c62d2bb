/*
 * Checks that incomplete or oddly typed profile data comes out of the normalizers in the current
 * shape, and that the logo lookup returns a trimmed image URL or null. The expectations on
 * normalized objects use toMatchObject, so a key that a case leaves out is not compared.
 */
import { expect, test } from 'vitest'
import { instituteLogoUrl } from './logo.ts'
import { instituteProfileFromSettings, normalizeProfileEntry, normalizeProfileSection } from './profile.ts'

// Both ids are usually made within the same millisecond, so the random part has to tell them
// apart.
test('fields without ids get ids of their own', () => {
  const { fields } = normalizeProfileEntry({ fields: [{ value: 'a' }, { value: 'b' }] })
  expect(new Set(fields.map((field) => field.id)).size).toBe(2)
  for (const field of fields) expect(field.id).toMatch(/^field-[0-9a-z-]+$/)
})

test('what older editors stored keeps its text', () => {
  // Without an entries array, the value becomes the heading of a single entry, and the label
  // stands in for the missing title.
  expect(normalizeProfileSection({ id: 's', label: 'Clubs', value: ' Chess ' })).toMatchObject({
    title: 'Clubs',
    entries: [{ heading: 'Chess', fields: [] }],
  })
  // The subheading moves into a field only because the entry has neither a year nor fields. With a
  // year it would stay where it is.
  expect(normalizeProfileEntry({ id: 'e', heading: 'Prize', subheading: 'State level' })).toMatchObject({
    id: 'e',
    subheading: '',
    fields: [{ label: '', value: 'State level' }],
  })
})

// A missing profile falls back to the institute's trimmed name. Inside a profile, 1998 becomes
// '1998', a null award becomes one with empty texts, and 'none' becomes an empty list because it
// is not an array.
test.each([
  ['no profile', {}, { name: 'Green Valley', customFields: [] }],
  ['a profile', { profile: { name: 'Ours', customFields: 'none' } }, { name: 'Ours', history: [], customFields: [] }],
  [
    'rows made by hand',
    { profile: { history: [{ year: 1998 }], awards: [null], achievements: [7] } },
    { history: [{ year: '1998', event: '' }], awards: [{ title: '' }], achievements: ['7'] },
  ],
  ['more than we know', { profile: { founded: 1998, motto: 'Onward' } }, { founded: '1998', motto: 'Onward' }],
])('a profile from settings with %s', (_, settings, expected) => {
  expect(instituteProfileFromSettings({ name: ' Green Valley ' }, { settings })).toMatchObject(expected)
})

test.each([
  [{ profilePhoto: ' https://img.example/a.png ', logo: 'data:image/png;base64,AA' }, 'https://img.example/a.png'],
  [{ profilePhoto: '', logo: 'data:image/png;base64,AA' }, 'data:image/png;base64,AA'],
  [{ profilePhoto: 'javascript:alert(1)', logo: 'GV' }, null],
  [null, null],
])('the logo of %o', (profile, url) => {
  expect(instituteLogoUrl(profile)).toBe(url)
})
