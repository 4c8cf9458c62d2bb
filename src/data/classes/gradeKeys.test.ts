/*
 * Checks how short class keys are filtered and labelled at a school and at a college. The mode is
 * read from `localStorage`, which is stubbed with the map `stored`, so a test has to open a school
 * or a college before it calls the functions. The map is emptied before each test, so no mode
 * carries over.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { classSectionFilterLabel, formatSectionKeyLabel, matchesClassSectionFilter } from './gradeKeys.ts'

const stored = new Map<string, string>()
const SCHOOL = JSON.stringify({ mode: 'registered', instituteId: 'i1', instituteName: 'Green Valley' })

beforeEach(() => {
  stored.clear()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
  })
})

const openSchool = () => stored.set('tavrin.admin.activeTenant.v1', SCHOOL)
const openCollege = () => stored.set('tavrin_demo_profile', 'inter_college')

// Section letters end at D, so "10-E" does not parse and passes only when both filters are "all".
// "09-A" keeps its zero and therefore fails the filter "9". A college key is still understood at a
// school, by its year and section.
test.each([
  ['10-a', '10', 'A', true],
  ['09-A', '9', 'all', false],
  ['lk-C', 'LK', 'all', true],
  ['MPC-FY-A', 'FY', 'A', true],
  ['10-E', '10', 'all', false],
  ['10-E', 'all', 'all', true],
])('at a school the row %s under the filters %s and %s', (key, classShort, section, passes) => {
  openSchool()
  expect(matchesClassSectionFilter(key, classShort, section)).toBe(passes)
})

// "10-A" is no college key, so at a college even the filter "10" rejects it.
test.each([
  ['mpc-fy-a', 'FY', 'A', 'MPC', true],
  ['mpc-fy-a', 'all', 'all', 'BIPC', false],
  ['10-A', '10', 'all', 'all', false],
  ['10-A', 'all', 'all', 'all', true],
])('at a college the row %s under the filters %s, %s and %s', (key, classShort, section, department, passes) => {
  openCollege()
  expect(matchesClassSectionFilter(key, classShort, section, department)).toBe(passes)
})

test('filters and keys read like the classes of a school', () => {
  openSchool()
  // 10 is a level of the school's structure and 8 is not, hence "Grade 10" beside "Class 8-B". The
  // last two keys do not parse and come back unchanged.
  expect(['10-A', '8-b', '10-E', '10A'].map(formatSectionKeyLabel)).toEqual([
    'Grade 10 · Sec A',
    'Class 8-B',
    '10-E',
    '10A',
  ])
  const labels = [
    ['all', 'all'],
    ['10', 'A'],
    ['10', 'all'],
    ['8', 'A'],
    ['all', 'B'],
  ].map(([classShort = '', section = '']) => classSectionFilterLabel(classShort, section))
  expect(labels).toEqual([
    'All classes',
    'Grade 10-A',
    'Grade 10 · all sections',
    'Grade 8-A',
    'Section B · all grades',
  ])
  // A label from the screen's own choices wins over the one built from the structure, which would
  // start with "Grade".
  expect(classSectionFilterLabel('5', 'all', 'all', [{ value: '5', label: 'Class 5' }])).toBe('Class 5 · all sections')
})

test('filters name department, year and section of a college', () => {
  openCollege()
  expect(classSectionFilterLabel('all', 'all')).toBe('All batches')
  // The pattern leaves the wording of the year open and only requires a 1 in it.
  expect(classSectionFilterLabel('FY', 'B', 'MPC')).toMatch(/^MPC · .*1.* · Sec B$/)
})
