import { expect, test } from 'vitest'
import type { AttendanceRegisterItem } from '../../data/attendance/attendance.ts'
import type { AttendanceMethod } from '../../data/attendance/attendanceConfig.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { sectionsOfDay } from './sectionsOfDay.ts'

const sectionId = 'A'
const classes = [{ value: '10', label: 'Class 10', sections: [{ value: sectionId, label: 'A' }] }] as ClassOption[]
const roster = [{ sectionId }]
const threePeriods = [{ sectionId }, { sectionId }, { sectionId: 'B' }, { sectionId }]

const taken = (method: AttendanceMethod, count: number, last: 'draft' | 'submitted' = 'submitted') =>
  Array.from({ length: count }, (_, index) => {
    return { sectionId, method, status: index === count - 1 ? last : 'submitted' } as AttendanceRegisterItem
  })

test.each([
  ['submitted', taken('daily', 1), undefined],
  ['submitted so far', taken('morning_afternoon', 1), undefined],
  ['submitted', taken('morning_afternoon', 2), undefined],
  ['submitted so far', taken('period_wise', 2), threePeriods],
  ['draft', taken('period_wise', 3, 'draft'), threePeriods],
  ['submitted', taken('period_wise', 3), threePeriods],
  // Without a timetable, the number of periods is unknown.
  ['submitted so far', taken('period_wise', 3), undefined],
  ['not marked', [], threePeriods],
])('a section is %s', (state, registers, periods) => {
  expect(sectionsOfDay(classes, { registers, roster, periods })).toMatchObject([{ state }])
})

test.each([
  [0, 'nobody is enrolled', [{ sectionId: 'B' }], []],
  [1, 'those who have left were marked', [], taken('daily', 1)],
  [1, 'the students could not be read', undefined, []],
])('%i sections are listed where %s', (count, _, students, registers) => {
  expect(sectionsOfDay(classes, { registers, roster: students, periods: undefined })).toHaveLength(count)
})
