import { expect, test } from 'vitest'
import { studentDtosToListItems } from '../people/students.ts'
import { openSchool } from '../testing.ts'
import { classAmountsForLabel, feeClassIds, feeClassLabel } from './feeClassLabels.ts'
import { buildStudentFeeStatement } from './feeDues.ts'
import { loadFeeRecords, pickFeePlan } from './feeRecords.ts'
import { amountsOfOtherClasses, buildFeeSnapshot } from './feeSnapshot.ts'
import { toFeeStudentRows } from './feeStudents.ts'
import type { FeeComponentDto, FeeConcessionDto, FeePaymentDto, FeePlanDto } from './fees.ts'

const plan = (id: string, academicYearId: string, status: FeePlanDto['status'], updatedAt: string): FeePlanDto => ({
  id,
  instituteId: 'school',
  academicYearId,
  status,
  publishScope: 'classes',
  publishedClassIds: ['ten', 'gone'],
  publishedAt: null,
  updatedAt,
})

test.each([
  ['2026', 'published'],
  ['2027', 'newer draft'],
  ['2028', undefined],
])('the plan of %s is the %s', (year, id) => {
  const plans = [
    plan('published', '2026', 'published', '2026-05-01'),
    plan('draft', '2026', 'draft', '2026-06-01'),
    plan('older draft', '2027', 'draft', '2026-05-02'),
    plan('newer draft', '2027', 'draft', '2026-05-03'),
  ]
  expect(pickFeePlan(plans, year)?.id).toBe(id)
})

test('classes that share a label share its amounts, and an id without a label stays visible', () => {
  const classLabels = [
    feeClassLabel({ id: 'ten', name: 'Class 10', code: '' }),
    feeClassLabel({ id: 'old ten', name: ' grade 10', code: '' }),
    feeClassLabel({ id: 'kindergarten', name: '', code: 'LKG' }),
  ]
  const { classIdsByLabel, classIdByLabel } = feeClassIds(classLabels)
  expect(classAmountsForLabel('Class 10', 500, classIdsByLabel, classIdByLabel)).toEqual({ ten: 500, 'old ten': 500 })
  expect(classAmountsForLabel('Class 11', 500, classIdsByLabel, classIdByLabel)).toEqual({})
  // Every plain object has a property of this name.
  expect(classAmountsForLabel('constructor', 500, classIdsByLabel, classIdByLabel)).toEqual({})

  const payment = { studentId: 'left', amount: 100, note: null } as FeePaymentDto
  const records = {
    plan: plan('plan', '2026', 'published', ''),
    components: [
      {
        id: 'books',
        feePlanId: 'plan',
        kind: 'books' as const,
        name: 'Books',
        active: true,
        assignedToAll: true,
        assignedClassIds: [],
        classAmounts: { ten: 500, gone: 300, 'ten of last year': 400 },
      },
    ],
    concessions: [],
  }
  const otherClasses = [{ id: 'ten of last year', label: 'Class 10' }]
  expect(amountsOfOtherClasses(records, otherClasses)).toEqual(new Map([['Class 10', { books: 400 }]]))
  expect(buildFeeSnapshot(records, { classLabels, otherClasses, payments: [payment, payment] })).toMatchObject({
    classDefaults: new Map(Object.entries({ 'Class 10': { books: 500 }, LKG: {}, gone: { books: 300 } })),
    publish: { scope: { type: 'classes', classKeys: ['Class 10', 'gone'] } },
    collections: { left: 200 },
    payments: [{ studentName: '—', classKey: '—' }, {}],
  })
})

test('fees, concessions and payments that lack everything change nobody’s account', () => {
  const odd = { id: 'odd', studentId: 'asha', feeComponentId: 'books' }
  const books = { id: 'books', classAmounts: { ten: 500 } }
  const records = {
    plan: { id: 'plan' } as FeePlanDto,
    components: [odd, books] as object[] as FeeComponentDto[],
    concessions: [odd as FeeConcessionDto],
  }
  const payments = [odd, { ...odd, id: 'whole', amount: 200, paidOn: '2026-06-01' }] as FeePaymentDto[]
  const snapshot = buildFeeSnapshot(records, { classLabels: [{ id: 'ten', label: 'Class 10' }], payments })
  const asha = { studentId: 'asha', classKey: 'Class 10' }
  expect(buildStudentFeeStatement(snapshot, asha, { requirePublished: false })).toMatchObject({
    lines: [{ name: 'Fee', amount: 500, overridden: false }],
    due: 300,
    payments: [{ id: 'whole' }, { id: 'odd', amount: 0 }],
  })
})

test('every student of the school finds the fees of the class', async () => {
  const { instituteId, world } = await openSchool()
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const { records } = await loadFeeRecords(instituteId, year!.id)
  const classLabels = world.classes.where({ academicYearId: year!.id }).map(feeClassLabel)
  const { categories, classDefaults } = buildFeeSnapshot(records!, { classLabels })
  const tuition = categories.find(({ key }) => key === 'tuition')!
  const students = toFeeStudentRows(studentDtosToListItems(world.students.where({ instituteId, status: 'active' })))
  expect(students.filter(({ classKey }) => !classDefaults.get(classKey)?.[tuition.id])).toEqual([])

  // The archived year has neither classes nor a plan.
  const [archived] = world.academicYears.where({ instituteId, status: 'archived' })
  expect(await loadFeeRecords(instituteId, archived!.id)).toMatchObject({ status: 'empty', records: null })
})
