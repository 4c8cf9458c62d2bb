import { expect, test } from 'vitest'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import type { EnrollmentListItem } from '../../data/academics/enrollments.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { classSortKey } from '../../data/classes/classNames.ts'
import { promotionDoubts } from './promotionDoubts.ts'
import { type PromotionAction, promotionRow } from './promotionPlan.ts'

const MISPLACED = /^Not the next class/
const MERGED = /^Several classes into one/
const CROWDED = /^Not enough seats: .+ A \(2 for 1\)/

test.each<[PromotionAction, string, string, number, RegExp[]]>([
  ['promote', 'Class 5', 'Class 6', 0, []],
  ['promote', 'Class 5', 'Class 1', 0, [MISPLACED]],
  ['promote', 'Class 5', 'Class 5', 0, [MISPLACED]],
  ['repeat', 'Class 5', 'Class 6', 0, [MISPLACED]],
  ['repeat', 'Class 5', 'Class 5', 0, []],
  ['promote', 'Nursery', 'LKG', 0, []],
  ['promote', 'Nursery', 'Nursery', 0, [MISPLACED]],
  ['promote', 'UKG', 'Class 1', 0, []],
  ['promote', 'Nursery', 'Class 5', 0, [MISPLACED]],
  ['promote', 'Class 10', 'Class 11 Science', 0, []],
  ['promote', 'XI Commerce', 'XII Science', 0, [MISPLACED]],
  ['promote', 'MPC 1st Year', 'MPC · 2nd Year', 0, []],
  ['promote', 'MPC 2nd Year', 'MPC 2nd Year', 0, [MISPLACED]],
  ['promote', 'MPC 1st Year', 'BiPC 2nd Year', 0, [MISPLACED]],
  ['promote', 'B.Com First Year', 'B.Com Third Year', 0, [MISPLACED]],
  // Another student has the last place.
  ['promote', 'Class 5', 'Class 6', 1, [CROWDED]],
  ['hold', 'Class 5', 'Class 1', 1, []],
  ['graduate', 'Class 11, Class 12', 'Class 12', 0, [/^Graduate, though not in a final class: Class 11 \(1\)/]],
  ['promote', 'Nursery, LKG', 'UKG', 0, [MERGED, CROWDED]],
])('%s from %s to %s, where %i sit', (action, from, to, taken, doubts) => {
  const place = { classId: 'new', sectionId: 'newA' }
  const level = (id: string, name: string) => ({ id, sortOrder: classSortKey(name), name }) as ClassDto
  const names = from.split(', ')
  const source = { classes: names.map((name) => level(name, name)), sections: [] }
  const target = {
    classes: [level('new', to)],
    sections: [{ id: 'newA', classId: 'new', code: 'A', capacity: 1 } as SectionDto],
  }
  const rows = names.map((classId) =>
    promotionRow(
      { id: classId, studentId: classId, classId, classLabel: classId, sectionLabel: 'A' } as EnrollmentListItem,
      { action },
      target,
      place,
    ),
  )
  const found = promotionDoubts({ rows, source, target, placed: Array(taken).fill(place) })
  expect(found).toEqual(doubts.map((doubt) => expect.stringMatching(doubt)))
})

test.each([
  [
    'active',
    '2999-04-30',
    ['promote', 'repeat', 'graduate', 'hold', 'dropout'],
    /ends on 30 Apr 2999.* now: Class 5 \(3\)\.$/,
  ],
  ['active', '2999-04-30', ['hold', 'dropout'], null],
  ['active', '2020-04-30', ['promote'], null],
  ['completed', '2999-04-30', ['promote'], null],
] as const)('asks in a year that is %s until %s before students %j', (status, endDate, actions, doubt) => {
  const year = { label: 'This year', startDate: '2019-05-01', endDate, status } as AcademicYearListItem
  const target = { classes: [], sections: [] }
  const rows = actions.map((action) => {
    const seat = { id: action, studentId: action, classLabel: 'Class 5' } as EnrollmentListItem
    return promotionRow(seat, { action }, target, { classId: '6', sectionId: '6A' })
  })
  const found = promotionDoubts({ rows, year, source: target, target, placed: [] })
  const asked = found.filter((text) => text.startsWith('This year'))
  expect(asked).toEqual(doubt ? [expect.stringMatching(doubt)] : [])
})

test('asks before sections A and B share one section', () => {
  const level = { id: '5', name: 'Class 5', sortOrder: 5 } as ClassDto
  const next = { id: '6', name: 'Class 6', sortOrder: 6 } as ClassDto
  const section = { id: '6A', classId: '6', code: 'A', capacity: 50 } as SectionDto
  const target = { classes: [next], sections: [section] }
  const rows = ['A', 'B'].map((sectionLabel) => {
    const seat = { id: sectionLabel, classId: '5', classLabel: 'Class 5', sectionLabel, rollNo: '1' }
    return promotionRow(seat as EnrollmentListItem, {}, target, { classId: '6', sectionId: '6A' })
  })
  expect(promotionDoubts({ rows, source: { classes: [level], sections: [] }, target, placed: [] })).toEqual([
    'Not in the section of the same name: Class 5 · Sec B → Class 6 · Sec A (1).',
    'Roll number already taken: 1 student will get the next free one.',
  ])
})

test('asks before section B moves into section A although there is a section B', () => {
  const level = { id: '5', name: 'Class 5', sortOrder: 5 } as ClassDto
  const next = { id: '6', name: 'Class 6', sortOrder: 6 } as ClassDto
  const sections = ['A', 'B'].map((code) => ({ id: code, classId: '6', code }) as SectionDto)
  const target = { classes: [next], sections }
  const seat = { id: 's', classId: '5', classLabel: 'Class 5', sectionLabel: 'B' } as EnrollmentListItem
  const doubtsIn = (sectionId: string) => {
    const rows = [promotionRow(seat, {}, target, { classId: '6', sectionId })]
    return promotionDoubts({ rows, source: { classes: [level], sections: [] }, target, placed: [] })
  }
  expect(doubtsIn('A')).toEqual([expect.stringContaining('Class 5 · Sec B → Class 6 · Sec A (1)')])
  expect(doubtsIn('B')).toEqual([])
})

test('names the students who already have a place in the target year, and does not count them again', () => {
  const level = { id: '5', name: 'Class 5', sortOrder: 5 } as ClassDto
  const next = { id: '6', name: 'Class 6', sortOrder: 6 } as ClassDto
  const target = { classes: [next], sections: [{ id: '6A', classId: '6', code: 'A', capacity: 2 } as SectionDto] }
  const students = ['Asha', 'Bina'].map(
    (studentName, index) =>
      ({
        id: studentName,
        studentId: studentName,
        studentName,
        classId: '5',
        sectionLabel: 'A',
        rollNo: `${index}`,
      }) as EnrollmentListItem,
  )
  const rows = students.map((student) => promotionRow(student, {}, target, { classId: '6', sectionId: '6A' }))
  const placed = [{ ...students[0]!, id: 'new', classId: '6', sectionId: '6A' }]
  expect(promotionDoubts({ rows, source: { classes: [level], sections: [] }, target, placed })).toEqual([
    'Already enrolled in the target year: Asha. If you apply, they are left out.',
  ])
})
