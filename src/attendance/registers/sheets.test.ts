import { expect, test } from 'vitest'
import type { EnrollmentDto } from '../../data/academics/enrollments.ts'
import type { AttendanceRegisterDto, AttendanceStatus } from '../../data/attendance/attendance.ts'
import type { AttendanceRegisterSlot } from '../../data/attendance/attendanceSlots.ts'
import type { StudentListItem } from '../../data/people/students.ts'
import { attendanceSheets, changedMarks, type Marks, movedStudents, type RosterItem } from './sheets.ts'

const [section, date, register] = ['section-1', '2026-06-05', 'register-1']
const morning = { slotCode: 'slot:morning', slotLabel: 'Morning' } as AttendanceRegisterSlot
const afternoon = { slotCode: 'slot:afternoon', slotLabel: 'Afternoon' } as AttendanceRegisterSlot

const student = (id: string, status = 'active') =>
  ({ id, studentId: `student-${id}`, studentName: id, rollNo: '1', status }) as EnrollmentDto

const marksOf = (marks: Marks) =>
  Object.entries(marks).map(([enrollmentId, status]) => ({ id: '', studentId: '', enrollmentId, status }))

const registerOf = (status: 'draft' | 'submitted', marks: Marks) =>
  ({ ...morning, id: register, status, marks: marksOf(marks) }) as unknown as AttendanceRegisterDto

function waiting(method: 'POST' | 'PATCH', marks: Marks, attendanceDate = date) {
  const place = { sectionId: section, attendanceDate, slotCode: morning.slotCode }
  const path = `/api/v1/attendance/registers${method === 'PATCH' ? `/${register}` : ''}`
  const fields = { ...(method === 'POST' && place), marks: marksOf(marks) }
  return { id: '', method, path, record: undefined, fields, isOpen: false }
}

const given = {
  sectionId: section,
  date,
  registers: [],
  profiles: [],
  slots: [morning, afternoon],
  waiting: [],
  onLeave: new Set<string>(),
}
const statuses = (items: readonly RosterItem[]) => Object.fromEntries(items.map(({ id, status }) => [id, status]))
const P: AttendanceStatus = 'present'
const A: AttendanceStatus = 'absent'
const L: AttendanceStatus = 'leave'

test('in a slot without a register, students still in the section start as present', () => {
  const roster = [student('Ravi'), student('Sita'), student('Gone', 'transferred'), student('Inactive')]
  const profiles = [{ id: 'student-Inactive', status: 'inactive' } as StudentListItem]
  const sheets = attendanceSheets({ ...given, roster, profiles, waiting: [waiting('POST', { Ravi: A, Sita: P })] })
  expect(sheets.map(({ items, isWaiting }) => [isWaiting, statuses(items)])).toEqual([
    [true, { Ravi: A, Sita: P, Inactive: null }],
    [false, { Ravi: P, Sita: P, Inactive: null }],
  ])
  const [otherDay] = attendanceSheets({
    ...given,
    roster,
    profiles,
    waiting: [waiting('POST', { Ravi: A }, '2026-06-04')],
  })
  expect(otherDay).toMatchObject({ isWaiting: false, items: [{ status: P }, { status: P }, { status: null }] })
})

test('a slot without a register shows approved leave, whatever was marked', () => {
  const onLeave = new Set(['student-Leena'])
  const [sheet] = attendanceSheets({
    ...given,
    onLeave,
    roster: [student('Ravi'), student('Leena')],
    waiting: [waiting('POST', { Ravi: A, Leena: A })],
  })
  expect(statuses(sheet!.items)).toEqual({ Ravi: A, Leena: L })
})

test('a student who has moved to another section keeps the name in older registers', () => {
  const marks = [{ id: '', studentId: 'student-Moved', enrollmentId: 'Moved', status: A }]
  const registers = [{ ...registerOf('submitted', { Ravi: P }), marks: [...marksOf({ Ravi: P }), ...marks] }]
  const roster = [student('Ravi')]
  expect(movedStudents(registers, roster)).toEqual(['student-Moved'])
  const profiles = [{ id: 'student-Moved', name: 'Moved Sen' } as StudentListItem]
  const [sheet] = attendanceSheets({ ...given, registers, roster, profiles })
  expect(sheet?.items).toMatchObject([{ name: 'Ravi' }, { name: 'Moved Sen', status: A }])
})

test('a student without a name or roll number can be marked', () => {
  const roster = [{ id: 'new', studentId: 'a1b2c3d4-e5f6', status: 'active' } as EnrollmentDto]
  const [sheet] = attendanceSheets({ ...given, roster })
  expect(sheet?.items).toMatchObject([{ name: 'Student · a1b2c3d4', roll: '', status: P }])
})

test.each([
  ['a draft', 'draft', [], { Ravi: A, Sita: P, Leena: L, New: null }, {}],
  ['a correction that waits', 'draft', [waiting('PATCH', { Ravi: P, Leena: A })], { Ravi: P, Leena: L }, {}],
  [
    'the newer of two corrections',
    'draft',
    [waiting('PATCH', { Sita: P }), waiting('PATCH', { Sita: A })],
    { Sita: P },
    {},
  ],
  [
    'a register that another was faster to make',
    'draft',
    [waiting('POST', { Ravi: P, Sita: A })],
    { Ravi: A },
    { Sita: A },
  ],
  ['a register submitted meanwhile', 'submitted', [waiting('PATCH', { Sita: A })], { Sita: P }, { Sita: A }],
] as const)('%s shows its own marks, and tells which were refused', (_, status, writes, shown, refused) => {
  const registers = [registerOf(status, { Ravi: A, Sita: P, Leena: L })]
  const roster = ['Ravi', 'Sita', 'Leena', 'New'].map((name) => student(name))
  const [sheet] = attendanceSheets({ ...given, registers, roster, waiting: writes })
  expect(statuses(sheet!.items)).toMatchObject(shown)
  expect(sheet!.refused).toEqual(refused)
})

test('an undone mark is not a change, and approved leave cannot be changed', () => {
  const items = [student('Ravi'), student('Leena')].map(({ id }, index) => {
    return { id, studentId: '', name: id, roll: '', status: index ? L : P }
  })
  expect(changedMarks(items, { Ravi: P, Leena: A })).toEqual({})
  expect(changedMarks(items, { Ravi: A })).toEqual({ Ravi: A })
})
