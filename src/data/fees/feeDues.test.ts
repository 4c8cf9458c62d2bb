import { expect, test } from 'vitest'
import type { EnrollmentListItem } from '../academics/enrollments.ts'
import type { StudentListItem } from '../people/students.ts'
import { buildStudentFeeStatement, listStudentFeeLines, summarizeFeeCollection } from './feeDues.ts'
import type { FeeCategory, FeePublishState, FeeSnapshot } from './feeSnapshot.ts'
import { inClassesOf, NONE, toFeeStudentRows } from './feeStudents.ts'

const category = (id: string, fields: Partial<FeeCategory> = {}): FeeCategory => ({
  id,
  key: 'custom',
  name: id,
  active: true,
  assignedToAll: true,
  assignedClassKeys: [],
  ...fields,
})

const published: FeePublishState = { status: 'published', scope: { type: 'institute' }, publishedAt: null }

const override = (studentId: string, categoryId: string, amount: number) => ({
  id: `${studentId} ${categoryId}`,
  studentId,
  categoryId,
  amount,
  updatedAt: '',
})

const snapshot = (fields: Partial<FeeSnapshot>): FeeSnapshot => ({
  version: 1,
  categories: [
    category('tuition'),
    category('lab', { assignedToAll: false, assignedClassKeys: ['Class 7'] }),
    category('old', { active: false }),
  ],
  classDefaults: new Map<string, Record<string, number>>([
    ['Class 4', { tuition: 1000, lab: 300, old: 50 }],
    ['Class 7', { tuition: 2000, lab: 300 }],
  ]),
  publish: published,
  overrides: [],
  collections: {},
  payments: [],
  transportStopFees: {},
  ...fields,
})

const asha = { studentId: 'asha', classKey: 'Class 4' }
const ravi = { studentId: 'ravi', classKey: 'Class 7' }
const draft = { ...published, status: 'draft' as const }
const forSeven = { ...published, scope: { type: 'classes' as const, classKeys: ['Class 7'] } }

test.each([
  ['only the fees of the class', asha, {}, true, { tuition: 1000 }],
  ['a fee of some classes', ravi, {}, true, { tuition: 2000, lab: 300 }],
  ['a concession of 0', asha, { overrides: [override('asha', 'tuition', 0)] }, true, { tuition: 0 }],
  [
    'a concession alone',
    asha,
    { classDefaults: new Map(), overrides: [override('asha', 'tuition', 5)] },
    true,
    { tuition: 5 },
  ],
  [
    'no concession on a fee that the class does not pay',
    asha,
    { overrides: [override('asha', 'old', 5), override('asha', 'lab', 5)] },
    true,
    { tuition: 1000 },
  ],
  ['nothing of a draft', asha, { publish: draft }, true, {}],
  ['a draft for the office', asha, { publish: draft }, false, { tuition: 1000 }],
  ['nothing published for others', asha, { publish: forSeven }, true, {}],
])('a bill holds %s', (_, student, fields, requirePublished, bill) => {
  const lines = listStudentFeeLines(snapshot(fields), student, { requirePublished })
  expect(Object.fromEntries(lines.map(({ categoryId, amount }) => [categoryId, amount]))).toEqual(bill)
})

test.each([
  [1000, 0, 0, 'due', 1000],
  [1000, 400, 400, 'partial', 600],
  [1000, 1200, 1200, 'paid', 0],
  [0, 0, 0, 'due', 0],
  [0, 500, 500, 'partial', 0],
])('of %i billed, %i collected', (billed, collected, paid, status, due) => {
  const fees = snapshot({
    classDefaults: new Map([['Class 4', { tuition: billed }]]),
    collections: { asha: collected },
  })
  expect(buildStudentFeeStatement(fees, asha)).toMatchObject({ billed, paid, status, due })
})

test('an overpayment settles no other bill, and students without a class are not counted', () => {
  const fees = snapshot({ publish: draft, collections: { asha: 1200, ravi: 800, guest: 50 } })
  const students = [asha, ravi, { studentId: 'new', classKey: 'Class 7' }, { studentId: 'guest', classKey: NONE }]
  expect(summarizeFeeCollection(fees, students)).toEqual({
    totalFees: 5600,
    paid: 1800,
    due: 3800,
    collectionRate: 32,
    studentCount: 3,
    fullyPaidCount: 1,
    partiallyPaidCount: 1,
    unpaidCount: 1,
  })
})

test('a student finds the fees of the class under whatever name it has', () => {
  const student = { id: '1', name: 'Asha', classLabel: 'Grade 10', sectionLabel: null, rollNo: null }
  expect(toFeeStudentRows([student as StudentListItem])).toEqual([
    { id: '1', name: 'Asha', classKey: 'Class 10', section: NONE, rollNo: NONE, hasLeft: false },
  ])
})

test.each([
  ['completed', { promoted: 'Class 9', returned: 'Class 8', new: null }],
  // In the active year, a student's record has the current class. Promoted students have none yet, so their enrollment
  // counts.
  ['active', { promoted: 'Class 9', returned: 'Class 8', new: 'Class 10' }],
] as const)('in a year that is %s, students pay the fees of the class they had in it', (status, expected) => {
  const students = ['promoted', 'returned', 'new'].map((id) => ({
    id,
    classLabel: status === 'completed' || id === 'new' ? 'Class 10' : null,
  }))
  const enrollments = [
    { studentId: 'promoted', classLabel: 'Class 9', status: 'completed', enrolledOn: '2026-04-01' },
    { studentId: 'returned', classLabel: 'Class 8', status: 'active', enrolledOn: '2026-07-01' },
    { studentId: 'returned', classLabel: 'Class 9', status: 'transferred', enrolledOn: '2026-04-01' },
  ]
  const placed = inClassesOf({ status }, enrollments as EnrollmentListItem[], students as StudentListItem[])
  expect(Object.fromEntries(placed.map(({ id, classLabel }) => [id, classLabel]))).toEqual(expected)
})
