import { expect, test } from 'vitest'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import {
  chooseYear,
  nextRollNumber,
  openPlaces,
  placeChoices,
  rollNoRefusal,
  type Seat,
  searchRoster,
  taughtClassChoices,
} from './roster.ts'

const year = (id: string, status: AcademicYearListItem['status']) => ({ id, status }) as AcademicYearListItem

test.each([
  ['the active one', '', ['completed', 'active', 'upcoming'], '1'],
  ['the wanted one', '2', ['completed', 'active', 'upcoming'], '2'],
  ['the active one when the wanted belongs to another institute', 'x', ['upcoming', 'active'], '1'],
  ['the first without an active one', '', ['upcoming', 'completed'], '0'],
] as const)('the rosters open on the year: %s', (_, wanted, statuses, expected) => {
  const years = statuses.map((status, index) => year(String(index), status))
  expect(chooseYear(years, wanted)?.id).toBe(expected)
})

test('classes and sections are offered for the chosen year, class by class', () => {
  const catalogue = {
    classes: [
      { id: 'old5', name: 'Class 5' },
      { id: 'c5', name: 'Class 5' },
      { id: 'c6', name: 'Class 6' },
      { id: 'c7', name: 'Class 7' },
    ] as ClassDto[],
    sections: [
      { id: 'old5a', classId: 'old5', academicYearId: 'last', code: 'A' },
      { id: 'c5a', classId: 'c5', academicYearId: 'now', code: 'A' },
      { id: 'c6a', classId: 'c6', academicYearId: 'now', code: 'A' },
      { id: 'c5b', classId: 'c5', academicYearId: 'now', code: ' ', name: 'Rose' },
      { id: 'closed', classId: 'c6', academicYearId: 'now', code: 'B', status: 'inactive' } as SectionDto,
    ] as SectionDto[],
  }
  const ids = (choices: { value: string }[]) => choices.map(({ value }) => value)
  expect(ids(taughtClassChoices(catalogue, 'now'))).toEqual(['c5', 'c6'])
  expect(ids(placeChoices(catalogue, 'now'))).toEqual(['c5a', 'c5b', 'c6a', 'closed'])
  expect(ids(placeChoices(openPlaces(catalogue), 'now'))).toEqual(['c5a', 'c5b', 'c6a'])
  expect(placeChoices(catalogue, 'now', 'c5')[1]?.label).toBe('Class 5 · Sec Rose')
  expect(ids(taughtClassChoices(catalogue))).toEqual(['old5', 'c5', 'c6'])
})

const rows = [
  ['A', '1'],
  ['A', '10'],
  ['A', '7A'],
  ['A', 'new'],
  ['B', '40'],
  ['C', 'x9'],
].map(
  ([sectionId, rollNo]) => ({ sectionId, rollNo, studentName: 'Asha', classLabel: 'Class 5' }) as EnrollmentListItem,
)

test.each([
  ['A', '11'],
  ['C', '1'],
  ['empty', '1'],
])('the next roll number of section %s is %s', (sectionId, next) => {
  expect(nextRollNumber(rows, sectionId)).toBe(next)
})

const seat = (id: string, rollNo: string, status: Seat['status'] = 'active', sectionId = 'A') => ({
  id,
  rollNo,
  status,
  sectionId,
  studentName: id,
})
const numberless = { ...seat('Esha', ''), rollNo: null } as unknown as Seat
const seats = [seat('Asha', '7'), seat('Bina', '8', 'transferred'), seat('Chitra', '9'), seat('Dipa', '9'), numberless]

test.each([
  ['a free number', seat('new', '10'), null],
  ['a number that somebody has', seat('new', ' 07 '), 'Roll number 07 is taken by Asha.'],
  ['the number of somebody who has left', seat('new', '8'), null],
  ['the same number in another section', seat('new', '7', 'active', 'B'), null],
  ['a number that was given when the student was away', seat('Bina', '7'), 'Roll number 7 is taken by Asha.'],
  ['a taken number on leaving', seat('new', '7', 'dropped_out'), null],
  // The student may keep the number, or neither of the two enrollments that share it could be edited.
  ['a taken number in other digits', seat('Esha', '७'), 'Roll number ७ is taken by Asha.'],
  ['the own number, given twice long ago', seat('Dipa', '9'), null],
])('%s', (_, wanted, refusal) => {
  expect(rollNoRefusal(seats, wanted)).toBe(refusal)
})

test.each([
  [' 7a ', 1],
  ['CLASS 5', 6],
  ['ravi', 0],
])('searching for "%s" finds %i enrollments', (text, count) => {
  expect(searchRoster(rows, text)).toHaveLength(count)
})
