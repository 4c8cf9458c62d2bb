/*
 * Checks the pick lists, filters and plain selects that are built from class and section records.
 * Small builders make the records, and most tests compare only ids or labels, so the expectations
 * read as short lists. The central rules are the choice of academic year with its fallback, the
 * joining of one class or section written in several ways, and the way back from a picked value to
 * the record that owns it.
 */
import { describe, expect, test } from 'vitest'
import type { ClassDto, SectionDto } from './classes.ts'
import { classFilterChoices, sectionFilterChoices } from './classFilters.ts'
import {
  buildClassOptions,
  buildClassSectionOptions,
  buildClassSelectOptions,
  buildEnrollmentOptions,
  buildSectionSelectOptions,
  resolveClassSectionSelection,
  sectionOptionLabel,
} from './classOptions.ts'

/**
 * The equal `sortOrder` can't decide any order, so the expected orders come from names and codes.
 */
const stamp = { instituteId: 'i', sortOrder: 0, createdAt: '', updatedAt: '' }

/**
 * The default year "now" is also the active year in `drawn`, and the empty code leaves the name to
 * identify the class.
 */
const level = (id: string, name: string, academicYearId = 'now', rest: Partial<ClassDto> = {}): ClassDto => ({
  ...stamp,
  id,
  name,
  academicYearId,
  code: '',
  status: 'active',
  ...rest,
})

/**
 * The id is made of class and name, as in "c5-A", so two sections of one class with the same name
 * need their own ids in `rest`.
 */
const section = (classId: string, name: string, rest: Partial<SectionDto> = {}): SectionDto => ({
  ...stamp,
  id: `${classId}-${name}`,
  classId,
  name,
  code: name,
  academicYearId: 'now',
  capacity: null,
  room: null,
  status: 'active',
  classTeacherId: null,
  ...rest,
})

/** "Class 10: c1-A c1-B", in the order of the list. */
function drawn(classes: ClassDto[], sections: SectionDto[], activeAcademicYearId: string | null = 'now') {
  return buildClassOptions({ classes, sections, activeAcademicYearId }).map(
    ({ label, sections: own }) => `${label}: ${own.map(({ value }) => value).join(' ')}`,
  )
}

describe('the classes of a pick list', () => {
  const lastYear = level('old', 'Class 5', 'last')
  const oldA = section('old', 'A', { academicYearId: 'last' })

  test('are those of the active year, each once and in their order', () => {
    // "old" and "c5" are both Class 5, but last year's record drops out because the active year
    // has classes of its own. LKG stays although it has no sections.
    const classes = [lastYear, level('lkg', 'LKG'), level('c10', 'grade 10'), level('c5', '5')]
    expect(drawn(classes, [oldA, section('c5', 'A'), section('c10', 'B2')])).toEqual([
      'Class 5: c5-A',
      'Class 10: c10-B2',
      'LKG: ',
    ])
  })

  // In the second case the first pass finds Class 5 without sections, so the list is built again
  // without an active year, and the record with more sections, "old", wins. In the fourth case
  // that second pass still leaves out the inactive section, and the list stays empty instead of
  // repeating the fallback.
  test.each([
    ['of another year under a class of that year', [lastYear], [section('old', 'A')], ['Class 5: old-A']],
    ['of other years while the active year has none', [lastYear, level('c5', '5')], [oldA], ['Class 5: old-A']],
    ['without a year', [level('c5', '5')], [section('c5', 'A', { academicYearId: '' })], ['Class 5: c5-A']],
    ['but no inactive ones', [level('c5', '5')], [section('c5', 'A', { status: 'inactive' })], ['Class 5: ']],
    [
      'of an inactive class that still has some',
      [level('c5', '5', 'now', { status: 'inactive' }), level('c6', '6', 'now', { status: 'inactive' })],
      [section('c5', 'A')],
      ['Class 5: c5-A'],
    ],
  ])('hold the sections %s', (_, classes, sections, expected) => {
    expect(drawn(classes, sections)).toEqual(expected)
  })

  test('offer new students no place in a year that has ended', () => {
    const classes = [lastYear, level('c5', '5')]
    const catalogue = { classes, sections: [oldA], activeAcademicYearId: 'now' }
    // The fallback does offer "old-A", but with its own year "last", which the enrollment list
    // filters out.
    expect(buildEnrollmentOptions(catalogue)).toEqual([])
    // Without an active year no section's year can match, so nobody can be enrolled.
    expect(buildEnrollmentOptions({ ...catalogue, activeAcademicYearId: null })).toEqual([])
    const places = buildEnrollmentOptions({ ...catalogue, sections: [oldA, section('c5', 'B')] })
    expect(places.map(({ value }) => value)).toEqual(['c5-B'])
  })

  test('keep named sections apart, whatever their codes, and join the ways to write one letter', () => {
    // BLUE and ROSE share the code "E" and differ by name, the two Science sections differ only by
    // code, and "Sec a" has the same key as "A", so the first of those two is kept.
    const sections = [
      section('c5', 'BLUE', { code: 'E' }),
      section('c5', 'ROSE', { code: 'E' }),
      section('c5', 'A'),
      section('c5', 'Sec a'),
      section('c5', 'Science', { id: 'morning', code: 'SCI-1' }),
      section('c5', 'Science', { id: 'evening', code: 'SCI-2' }),
    ]
    expect(drawn([level('c5', '5')], sections)).toEqual(['Class 5: c5-A c5-BLUE c5-ROSE morning evening'])
  })

  test('lead to the record that owns the section when a class was written in two ways', () => {
    // Both names have the key "10". Record c2 has two sections against one, so it stands for the
    // class, while c1-A keeps its own `classId`. An enrollment must use that id and not the
    // option's value.
    const classes = [level('c1', 'Class 10'), level('c2', '10')]
    const sections = [section('c1', 'A'), section('c2', 'B'), section('c2', 'a')]
    const catalogue = { classes, sections, activeAcademicYearId: 'now' }
    const classOptions = buildClassOptions(catalogue)
    const pick = (classValue: string, sectionValue: string) =>
      resolveClassSectionSelection({
        classValue,
        sectionValue,
        classOptions,
        sectionOptions: buildClassSectionOptions(catalogue),
      })
    expect(classOptions).toMatchObject([{ value: 'c2', label: 'Class 10' }])
    expect(pick('c2', 'c1-A')).toEqual({
      classId: 'c1',
      sectionId: 'c1-A',
      academicYearId: 'now',
      classLabel: 'Class 10',
      sectionLabel: 'A',
    })
    // An unknown class value doesn't matter if the section is known: the flat list supplies the
    // class and its label.
    expect(pick('gone', 'c2-B')).toMatchObject({ classId: 'c2', classLabel: 'Class 10' })
    expect(pick('c2', ' ')).toBeNull()
    // "c2-a" was joined with "c1-A", which came first, so its id is no longer on offer.
    expect(pick('c2', 'c2-a')).toBeNull()
  })
})

// A code that differs from the name replaces it up to four characters: "R" does, "ROSE-SEC" with
// eight doesn't. If they differ only in case, the result is in capitals.
test.each([
  ['Rose', 'R', 'R'],
  ['Rose', 'ROSE-SEC', 'Rose'],
  ['a', 'A', 'A'],
  ['', 'b', 'B'],
  ['', ' ', 'SECTION'],
])('the section "%s" with the code "%s" reads %s', (name, code, label) => {
  expect(sectionOptionLabel(section('c', name, { code }))).toBe(label)
})

test('filters offer the own classes, and the own sections of the chosen class', () => {
  const classes = [level('c5', 'Class 5'), level('c6', 'Class 6')]
  const sections = [section('c5', 'Rose', { code: 'R' }), section('c6', 'B'), section('c6', 'A')]
  const options = buildClassOptions({ classes, sections, activeAcademicYearId: 'now' })
  // Holds outside college mode, where the choices come from the classes themselves and each value
  // is the key of its label.
  expect(classFilterChoices(options)).toEqual([
    { value: '5', label: 'Class 5' },
    { value: '6', label: 'Class 6' },
  ])
  // Filters use the full name in capitals, so Rose appears as "ROSE" and not by its code "R".
  expect(sectionFilterChoices(options).map(({ value }) => value)).toEqual(['A', 'B', 'ROSE'])
  expect(sectionFilterChoices(options, '5').map(({ value }) => value)).toEqual(['ROSE'])
})

test('plain selects list every class and section by its order, labelled as well as can be', () => {
  const classes = [level('x', 'Class -'), level('b', 'grade 10b'), level('a', '2')]
  // "Class -" has nothing left after its prefix, so the label falls back to the name as written.
  expect(buildClassSelectOptions(classes).map(({ label }) => label)).toEqual(['Class 2', 'Class 10B', 'Class -'])
  const sections = [section('a', 'B'), section('a', '', { id: 's1' }), section('a', 'Rose', { code: 'A' })]
  const byId = new Map(classes.map((record) => [record.id, record]))
  // Rose shows its code "A" and sorts by it. The section without name and code shows its id and
  // comes last with the key 999.
  expect(buildSectionSelectOptions('a', sections, byId).map(({ label }) => label)).toEqual(['A', 'B', 's1'])
  expect(buildSectionSelectOptions('a', sections, byId, { includeClassInLabel: true })[0]?.label).toBe(
    'Class 2 · Sec A',
  )
  const mediums = ['EM', 'TM', 'EM-A', 'TM-A', 'Sec k', '10L'].map((name) => section('a', name))
  const inFull = buildSectionSelectOptions('a', mediums, byId, { includeClassInLabel: true })
  // "EM-A" and "TM-A" rank by their final A as 1, K as 11 and L as 12. Plain "EM" and "TM" rank by
  // their M as 13, and the name settles each tie.
  expect(inFull.map(({ label }) => label.split(' · Sec ')[1])).toEqual(['EM-A', 'TM-A', 'K', 'L', 'EM', 'TM'])
  expect(buildSectionSelectOptions('', sections, byId)).toEqual([])
})
