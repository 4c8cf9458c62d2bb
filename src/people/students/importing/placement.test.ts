import { expect, test } from 'vitest'
import type { ClassDto, SectionDto } from '../../../data/classes/classes.ts'
import { matchImportClasses, newPlace, pickImportSection, resolveImportPlacement } from './placement.ts'

const YEAR = 'year-1'

const level = (name: string, changes: Partial<ClassDto> = {}) =>
  ({ id: name, academicYearId: YEAR, name, code: '', status: 'active', ...changes }) as ClassDto
const section = (name: string, classId = 'Class 5', changes: Partial<SectionDto> = {}) =>
  ({
    id: `${classId} ${name}`,
    academicYearId: YEAR,
    classId,
    name,
    code: name,
    status: 'active',
    ...changes,
  }) as SectionDto

test.each([
  ['class 10', ['Class 1', 'Class 10'], ['Class 10']],
  ['10', ['Class 1', 'Class 10'], ['Class 10']],
  // "Class 1" must not match, although "Class 10" starts with it.
  ['Class 10', ['Class 1'], []],
  ['KG 1', ['KG', 'KG 10'], []],
  ['Class 10A', ['Grade 10', 'Grade 10-A'], ['Grade 10-A']],
])('the class "%s" among %j', (name, known, matched) => {
  const classes = known.map((given) => level(given, { code: given === 'Class 1' ? 'CLASS-1' : '' }))
  expect(matchImportClasses(classes, name).map((found) => found.name)).toEqual(matched)
})

test.each([
  ['Rose', ['BLUE', 'ROSE'], 'ROSE'],
  // "BLUE" must not match "Rose" only because both end in the same letter.
  ['Rose', ['BLUE'], undefined],
  ['sec b', ['A', 'B'], 'B'],
  ['10-B', ['A', 'B'], 'B'],
  ['rose', ['A', 'Rose House'], undefined],
  ['', ['A'], 'A'],
  ['', ['A', 'B'], undefined],
])('the section "%s" among %j is %s', (name, known, picked) => {
  const sections = known.map((given) => section(given))
  expect(pickImportSection(sections, 'Class 5', name)?.name).toBe(picked)
})

test('an inactive class takes students while its sections are in use', () => {
  const inactive = level('Class 5', { status: 'inactive' })
  const placed = (sections: SectionDto[]) => resolveImportPlacement({ classes: [inactive], sections }, '5', 'A')
  expect(placed([section('A')])?.classId).toBe('Class 5')
  expect(placed([section('A', 'Class 5', { status: 'inactive' })])).toBeNull()
})

test.each([
  ['5', '', 'section A in Class 5'],
  ['5', 'rose', null],
  ['Grade 6', 'sec b', 'Class 6 with section B'],
])('for class "%s" and section "%s" the import creates %s', (className, sectionName, created) => {
  const catalogue = { classes: [level('Class 5')], sections: [section('ROSE')] }
  expect(newPlace(catalogue, className, sectionName)).toBe(created)
})
