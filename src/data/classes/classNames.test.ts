/*
 * Pins down how freely typed class and section names are read, mostly in tables of input and
 * expected result. Key, label, code and sort place all start from the same text without its
 * prefix, so one change to that step can break several columns at once. The sorting tests build on
 * the same reading of years and numbers, and the last table checks the grade label of students.
 */
import { expect, test } from 'vitest'
import { buildStudentGradeLabel } from '../people/students.ts'
import {
  classCodeFromName,
  classDisplayLabel,
  classLevel,
  classMatchesName,
  classSectionExists,
  classSortKey,
  inClassOrder,
  normalizeClassKey,
  normalizeSectionCode,
  sectionSortKey,
} from './classNames.ts'

// The columns are name, key, label, code and sort place. "Grade 10-A" loses its prefix and hyphen
// to give "10 a"; digits plus one letter read "Class 10A", and the leading digits give place 10.
// At most three prefixes are dropped, so "Class Grade Std Year 7" keeps "Year 7". Without leading
// digits the place is 1000, and without a key 9999.
test.each([
  ['Class 10', '10', 'Class 10', 'CLASS-10', 10],
  ['Grade 10-A', '10 a', 'Class 10A', 'CLASS-10A', 10],
  ['  grade   9 ', '9', 'Class 9', 'CLASS-9', 9],
  ['class_12_b', '12 b', 'Class 12B', 'CLASS-12B', 12],
  ['Class Grade Std Year 7', 'year 7', 'Year 7', 'YEAR-7', 1000],
  ['Std. 5', 'std. 5', 'Std. 5', 'STD-5', 1000],
  ['09', '09', 'Class 09', 'CLASS-09', 9],
  ['1st Year', '1st year', '1st Year', '1ST-YEAR', 1],
  ['Standard VIII', 'viii', 'VIII', 'VIII', 1000],
  ['PP1', 'pp1', 'PP1', 'PP1', 1000],
  ['BIPC · 1st Year', 'bipc · 1st year', 'BIPC · 1st Year', 'BIPC-1ST-YEAR', 1000],
  ['BiPC 1st year', 'bipc 1st year', 'BiPC 1st Year', 'BIPC-1ST-YEAR', 1000],
  ['B.Com first year', 'b.com first year', 'B.Com First Year', 'B-COM-FIRST-YEAR', 1000],
  ['MPC 1ST YEAR', 'mpc 1st year', 'MPC 1st Year', 'MPC-1ST-YEAR', 1000],
  ['CLASS NURSERY', 'nursery', 'Nursery', 'NURSERY', 1000],
  ['nursery', 'nursery', 'Nursery', 'NURSERY', 1000],
  ['Class', 'class', 'Class', 'CLASS', 1000],
  ['दूसरी', 'दूसरी', 'दूसरी', 'दूसरी', 1000],
  ['Class 10 हिन्दी', '10 हिन्दी', '10 हिन्दी', '10-हिन्दी', 10],
  ['--', '', '', 'CLASS', 9999],
])('the class "%s"', (name, key, label, code, place) => {
  expect(normalizeClassKey(name)).toBe(key)
  expect(classDisplayLabel(name)).toBe(label)
  expect(classCodeFromName(name)).toBe(code)
  expect(classSortKey(name)).toBe(place)
})

// In a name all in capitals only abbreviations keep them: "BCOM" begins like a degree, "BRIDGE"
// doesn't, and "PRE" is excluded by name although it has three letters.
test.each([
  ['BCOM 1ST YEAR', 'BCOM 1st Year'],
  ['BCOM 1st Year', 'BCOM 1st Year'],
  ['MTECH SECOND YEAR', 'MTECH Second Year'],
  ['PGDCA', 'PGDCA'],
  ['XI COMMERCE', 'XI Commerce'],
  ['PRE PRIMARY', 'Pre Primary'],
  ['BRIDGE COURSE', 'Bridge Course'],
])('the class "%s" is shown as "%s"', (name, label) => {
  expect(classDisplayLabel(name)).toBe(label)
})

// Three letters in a row mark a word, which is kept whole; otherwise the last letter and its
// digits count, so "ab1" gives "B1". "Second" stays whole because "OND" is left after "SEC".
test.each([
  ['a', 'A'],
  [' sec b ', 'B'],
  ['SEC-B', 'B'],
  ['SECTIONB', 'B'],
  ['Sec A1', 'A1'],
  ['ab1', 'B1'],
  ['10A', 'A'],
  ['AB', 'B'],
  ['2', '2'],
  ['Section 2', '2'],
  ['Rose', 'ROSE'],
  ['Section Rose', 'ROSE'],
  ['Second', 'SECOND'],
  [' ', ''],
])('the section "%s" is %s', (section, code) => {
  expect(normalizeSectionCode(section)).toBe(code)
})

test('sections are sorted by letter, number and name', () => {
  // Written from last to first. The keys are 999, 550, 549, 212, 101, 2 and 1; "10" and "2" rank
  // by the character code of their first digit.
  const sections = ['', '2', '10', 'B12', 'A1', 'B', 'A']
  expect(sections.toSorted((a, b) => sectionSortKey(a) - sectionSortKey(b))).toEqual(sections.toReversed())
})

test.each([
  ['numbers', '1st Year BSc, 2nd Year BCom, Class 4, Grade 9 · Sec B, Class 10 · Sec A, Grade 10 · Sec B, LKG, —'],
  ['Roman numbers', 'Class IV, V, VIII-A, VIII-I, IX, X, LKG, Nursery, —'],
  ['streams', 'B.Com First Year, B.Com Second Year, B.Com Fourth Year, BiPC 2nd Year, MPC · 1st Year, MPC 2nd Year'],
])('classes with %s stand as people count', (_, list) => {
  // Sorting from two different starting orders shows that the comparison decides the result, not
  // the order of the input. Alphabetically "Fourth" would precede "Second".
  const classes = list.split(', ')
  expect(classes.toSorted().sort(inClassOrder)).toEqual(classes)
  expect(classes.toReversed().sort(inClassOrder)).toEqual(classes)
})

// "KG 2" has no year because it comes before Class 1, and "Batch 2026" has none because a year has
// at most two digits.
test.each<[string, number | null, string]>([
  ['MPC 1st Year', 1, 'mpc'],
  ['MPC · 1st Year', 1, 'mpc'],
  ['BiPC IInd year', 2, 'bipc'],
  ['B.Com First Year', 1, 'bcom'],
  ['1st Year MPC', 1, 'mpc'],
  ['Group 2 - 1stYear', 1, 'group2'],
  ['MPC-SY', 2, 'mpc'],
  ['B.Com III', 3, 'bcom'],
  ['Year 2', 2, ''],
  ['Class 12', 12, ''],
  ['Class 10A', 10, ''],
  ['XII', 12, ''],
  ['XI Science', 11, 'science'],
  ['Pre-Primary 2', null, 'preprimary2'],
  ['KG 2', null, 'kg2'],
  ['Nursery', null, 'nursery'],
  ['Batch 2026', null, 'batch2026'],
])('"%s" is year %j of "%s"', (name, year, stream) => {
  expect(classLevel(name)).toMatchObject({ year, stream })
})

test('a class is found by its code when it has no name', () => {
  expect(classMatchesName({ code: '10' }, 'Class 10')).toBe(true)
  // Two empty keys must not match, or each nameless record would be found by a blank name.
  expect(classMatchesName({ name: ' ' }, '')).toBe(false)
})

// Keys are compared whole, so "Class 1" doesn't match "Class 10", and a blank section is refused
// before any row is read.
test.each([
  ['Class 10', 'a', true],
  ['Class 10', 'B', false],
  ['Class 1', 'A', false],
  ['Class 10', ' ', false],
])('among the rows, %s with section "%s": %s', (className, section, exists) => {
  expect(classSectionExists([{ name: 'Class 10 · Sec A' }], className, section)).toBe(exists)
})

// A section that the class name already ends with isn't repeated, but the "C" of "MPC" is part of
// the word and doesn't count as one.
test.each([
  ['Class 10', 'A', 'Class 10-A'],
  ['10-A', 'A', '10-A'],
  ['10A', 'A', '10A'],
  ['Class 5 ROSE', 'ROSE', 'Class 5 ROSE'],
  ['Class 12', '2', 'Class 12-2'],
  ['MPC', 'C', 'MPC-C'],
  ['', 'B', 'B'],
  [null, ' ', '—'],
])('a student of "%s" and "%s" is in %s', (className, section, grade) => {
  expect(buildStudentGradeLabel(className, section)).toBe(grade)
})
