import { expect, test } from 'vitest'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassDto, ClassRecords, SectionDto } from '../../data/classes/classes.ts'
import { nextPlace, placeIn } from '../roster/yearClasses.ts'
import { chooseTargetYear, yearToClear } from '../roster/yearOrder.ts'
import {
  lacksPlace,
  newRollNumbers,
  ownPlace,
  type PromotionChoice,
  promotionItem,
  promotionRow,
  promotionSummary,
  targetRefusal,
} from './promotionPlan.ts'

const level = (id: string, name: string) => ({ id, name }) as ClassDto
const section = (id: string, classId: string) => ({ id, classId, code: id.slice(1) }) as SectionDto
const next = {
  classes: [level('6', 'Class 6'), level('7', 'Class 7'), level('8', 'Class 8')],
  sections: [section('6A', '6'), section('6B', '6'), section('7A', '7')],
}
const standard = placeIn(next, { classId: '6', sectionId: '6B' })
const student = { id: 's' } as EnrollmentListItem

test.each<[string, PromotionChoice | undefined, object]>([
  ['nothing chosen', undefined, { action: 'promote', targetClassId: '6', targetSectionId: '6B' }],
  [
    'a place of its own',
    { action: 'repeat', place: { classId: '7', sectionId: '7A' } },
    { action: 'repeat', targetClassId: '7', targetSectionId: '7A' },
  ],
  ['a place, and then a hold', { action: 'hold', place: { classId: '7', sectionId: '7A' } }, { action: 'hold' }],
  [
    'a place of another year',
    { place: { classId: 'old', sectionId: 'oldA' } },
    { action: 'promote', targetClassId: '6', targetSectionId: '6B' },
  ],
])('sends for a student with %s what the row shows', (_, choice, sent) => {
  const row = promotionRow(student, choice, next, standard)
  expect(lacksPlace(row)).toBe(false)
  expect(promotionItem(row)).toEqual({ enrollmentId: 's', ...sent })
})

test.each([
  ['a year without classes', { classes: [], sections: [] }, {}, { classId: '', sectionId: '' }],
  ['a class without sections', next, { classId: '8' }, { classId: '8', sectionId: '' }],
])('stops students on their way into %s', (_, year, wanted, place) => {
  expect(placeIn(year, wanted)).toEqual(place)
  expect(lacksPlace(promotionRow(student, {}, year, placeIn(year, wanted)))).toBe(true)
})

test.each([
  ['the next year', 'upcoming', next, null],
  ['a next year without classes', 'upcoming', { classes: [], sections: [] }, /Activate it, create them/],
  ['a new year without classes', 'active', { classes: [], sections: [] }, /Create them under Classes/],
] as const)('says what keeps students from %s', (_, status, target, reason) => {
  const refusal = targetRefusal({ id: '2026' }, { id: '2027', label: '2027-2028', status }, target as ClassRecords)
  if (reason) expect(refusal).toMatch(reason)
  else expect(refusal).toBeNull()
  expect(targetRefusal({ id: '2026' }, { id: '2026', label: '2026-2027', status: 'active' }, next)).toMatch(
    /later year/,
  )
})

test('students are not promoted into an earlier year, even if the URL names one', () => {
  const years = ['2025', '2026', '2027', '2028'].map((id) => ({ id, startDate: `${id}-06-01` }) as AcademicYearListItem)
  const target = (wanted: string) => chooseTargetYear(years, wanted, years[1])?.id
  expect(['2025', '2026', '2028'].map(target)).toEqual(['2027', '2027', '2028'])
})

test.each([
  ['MPC 1st Year', 'B', 'MPC 2nd Year', 'B'],
  ['BiPC · 1st Year', 'A', 'BiPC 2nd Year', 'A'],
  ['Class 11', 'C', 'Class 12', undefined],
  ['MPC 2nd Year', 'A', undefined, undefined],
  ['Nursery', 'A', undefined, undefined],
])('%s-%s goes on into %s-%s', (from, code, to, next) => {
  const targets = ['Class 1', 'MPC 1st Year', 'MPC 2nd Year', 'BiPC 2nd Year', 'Class 12']
  const target = {
    classes: targets.map((name) => level(name, name)),
    sections: targets.flatMap((classId) => ['A', 'B'].map((name) => ({ id: name, classId, code: name }) as SectionDto)),
  }
  const source = { classes: [level('from', from)], sections: [{ id: 'now', classId: 'from', code } as SectionDto] }
  const place = nextPlace(source, { classId: 'from', sectionId: 'now' }, target)
  expect([place?.classId, place?.sectionId]).toEqual([to, next])
})

test('summarizes the planned promotions', () => {
  const choices: PromotionChoice[] = [{}, { action: 'hold' }, {}, { place: { classId: '7', sectionId: '7A' } }]
  const rows = choices.map((choice) => promotionRow(student, choice, next, standard))
  expect(promotionSummary(rows, next)).toBe('Promote 2 to Class 6 · Sec B, Hold 1, Promote 1 to Class 7 · Sec A')
})

test.each([
  ['before the change', '2026 active, 2028 upcoming, 2027 upcoming, 2025 completed', '2026-12-24', '2027', '2025'],
  ['after the change', '2027 active, 2026 completed, 2025 completed', '2026-12-24', '2027', '2026'],
  ['shortly before the next change', '2026 active, 2027 upcoming, 2025 completed', '2027-03-01', '2027', undefined],
  ['without another year', '2026 active', '2026-12-24', '2026', undefined],
])('%s the years around the active one are known', (_, list, today, target, previous) => {
  const years = list.split(', ').map((text) => {
    const [startDate, status] = text.split(' ')
    return { id: startDate, startDate, endDate: `${Number(startDate) + 1}-04-30`, status } as AcademicYearListItem
  })
  expect(chooseTargetYear(years, '', years[0])?.id).toBe(target)
  expect(yearToClear(years, years[0], today)?.id).toBe(previous)
})

test.each([
  ['6', 'keep their sections and numbers', '6A 1, 6A 2, 6B 1'],
  ['7', 'share the only section without sharing a number', '7A 1, 7A 2, 7A 3'],
])('students of A and B who move to Class %s %s', (classId, _, seats) => {
  const rows = ['A 1', 'A 2', 'B 1'].map((seat) => {
    const [sectionLabel, rollNo] = seat.split(' ')
    const enrollment = { id: seat, sectionLabel, rollNo } as EnrollmentListItem
    return promotionRow(enrollment, {}, next, ownPlace(enrollment, next, placeIn(next, { classId })))
  })
  const rollNumbers = newRollNumbers(rows, [])
  const seated = rows.map(
    ({ id, enrollment, place }) => `${place?.sectionId} ${rollNumbers.get(id) ?? enrollment.rollNo}`,
  )
  expect(seated.join(', ')).toBe(seats)
})
