import { expect, test } from 'vitest'
import { loadAcademicYearsList } from '../../data/academics/academicYears.ts'
import { listClassesAndSections } from '../../data/classes/classes.ts'
import { openSchool } from '../../data/testing.ts'
import {
  type ClassSectionAudienceInput,
  isClassSectionAudienceValid,
  resolveClassSectionAudience,
  sectionAudienceOptions,
} from './audience.ts'

const id = (digit: number) => `9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f3${digit}`
const option = {
  key: id(1),
  grade: 'Class 10',
  section: 'A',
  label: 'Class 10 · Sec A',
  classId: id(2),
  sectionId: id(1),
}
const form: ClassSectionAudienceInput = {
  visibilityIsClasses: true,
  classScope: 'selected',
  selectedKeys: [],
  options: [option, { ...option, key: 'Class 9::A' }],
  baseAudienceScope: 'parents',
  baseAudienceLabel: 'Parents',
}
const wide = { classId: null, sectionId: null }

test.each<[string, Partial<ClassSectionAudienceInput>, string | object, boolean]>([
  [
    'another audience than classes',
    { visibilityIsClasses: false, selectedKeys: ['x'] },
    { audienceScope: 'parents', audienceLabel: 'Parents', ...wide },
    true,
  ],
  ['all classes', { classScope: 'all' }, { audienceScope: 'all', audienceLabel: 'Classes · All', ...wide }, true],
  ['no section', {}, 'Select a class · section audience', false],
  ['two sections', { selectedKeys: [id(1), id(3)] }, 'API mode supports one class · section per item', false],
  [
    'a section that the service does not know',
    { selectedKeys: ['Class 9::A'] },
    'Demo class keys cannot be used in API mode',
    false,
  ],
  ['a section that has gone', { selectedKeys: [id(3)] }, 'Selected section is not in this institute', true],
  [
    'one section',
    { selectedKeys: [id(1)] },
    { audienceScope: 'classes', audienceLabel: 'Classes · Class 10 · Sec A', classId: id(2), sectionId: id(1) },
    true,
  ],
])('%s', (_, changes, expected, isValid) => {
  const input = { ...form, ...changes }
  const resolved = resolveClassSectionAudience(input)
  expect(resolved.ok ? resolved.fields : resolved.error).toEqual(expected)
  expect(isClassSectionAudienceValid(input)).toBe(isValid)
})

test('every section has a distinct label, without the year if it is active', async () => {
  const { instituteId } = await openSchool()
  const { items: years } = await loadAcademicYearsList(instituteId)
  const options = sectionAudienceOptions(await listClassesAndSections({ instituteId }), years)
  const labels = options.map(({ label }) => label)
  expect(new Set(labels).size).toBe(labels.length)
  expect(labels).toContain('Class 10 · Sec A')
  expect(labels.indexOf('Class 9 · Sec A')).toBeLessThan(labels.indexOf('Class 10 · Sec A'))
})
