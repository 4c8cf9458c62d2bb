import { expect, test } from 'vitest'
import { type AudienceChoice, audienceChoiceOf, audienceFields, EVERYBODY } from './audienceChoice.ts'

const sectionId = '4ac7fd89-51a0-4c3e-9d53-0d6f2a7b1c11'
const sections = [
  { key: sectionId, grade: 'Class 10', section: 'A', label: 'Class 10 · Sec A', classId: 'ten', sectionId },
]

test.each<[string, Partial<AudienceChoice>]>([
  ['Everybody', {}],
  ['Teachers', { audience: 'Teachers' }],
  ['One section', { audience: 'Classes', sectionKeys: [sectionId] }],
  ['All classes', { audience: 'Classes', classScope: 'all' }],
])('%s: a saved audience opens as it was chosen', (_, choice) => {
  const chosen = { ...EVERYBODY, ...choice }
  expect(audienceChoiceOf(audienceFields(chosen, sections))).toEqual(chosen)
})
