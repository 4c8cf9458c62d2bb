/*
 * Fills the world with fee plans, concessions and payments for two schools. A plan has to come
 * first, because concessions refer to its ids and the bills are computed from the stored
 * components and concessions. Payments are then drawn at random for the enrollments of a year,
 * sorted by time and numbered. Records find each other through ids rebuilt from the same keys,
 * such as `fee-plan/active`, so a key changed in one function must change in the others too.
 * Classes, sections and enrollments must exist beforehand.
 */
import type { FeeComponentDto, FeePlanDto, PaymentMethod } from '../../src/data/fees/fees.ts'
import { billedLines, sumOf } from '../fees/account.ts'
import { receiptNo } from '../fees/payments.ts'
import type { FeePayment } from '../fees/rows.ts'
import { groupedBy } from '../kit/lists.ts'
import { addDays, DAY_MS, earlier, timeOn, today, weekday } from '../kit/time.ts'
import type { World } from '../world.ts'
import { sectionNamed, yearOf } from './academics.ts'
import { NEEMGROVE, PEEPAL_BANK, type Place } from './place.ts'
import { Random } from './random.ts'

/**
 * Repeated entries act as weights for the random pick: cash has three of the eight places,
 * `upi_office` two, and the others one each.
 */
const METHODS: PaymentMethod[] = [
  'cash',
  'cash',
  'cash',
  'upi_office',
  'upi_office',
  'cheque',
  'bank_transfer',
  'other',
]

/** Payment patterns of families: the share of the bill that each receipt covers. */
const HABITS = [[], [0.5], [0.5], [0.5], [0.5], [0.35, 0.35], [0.35, 0.35], [0.5, 0.5], [1], [1], [1.1]]

type Fee = Pick<FeeComponentDto, 'kind' | 'name'> & {
  amountOf: (classNumber: number) => number
  /** The lowest class that pays this fee. Missing: all classes pay it. */
  onlyFrom?: number
}

/**
 * The order matters, because Peepal Bank takes the first two entries. The names are part of the
 * component ids that concessions refer to. Tuition for class 10 is 24,000 + 10 * 2000 = 44,000.
 */
const FEES: Fee[] = [
  { kind: 'tuition', name: 'Tuition', amountOf: (number) => 24_000 + number * 2000 },
  { kind: 'books', name: 'Books', amountOf: (number) => 2400 + number * 200 },
  { kind: 'transport', name: 'Transport', amountOf: () => 9000 },
  { kind: 'custom', name: 'Lab fee', amountOf: () => 3000, onlyFrom: 11 },
]

/**
 * Takes the first number in a class name, so "Class 11" gives 11. A name without digits, such as
 * "Nursery", gives 0 and is charged the base amounts.
 */
const numberOf = (name: string) => Number(/\d+/.exec(name)?.[0] ?? 0)

function addPlan(world: World, place: Place, yearStatus: string, fees: Fee[]) {
  const { instituteId } = place
  const year = yearOf(world, place, yearStatus)
  const isDraft = yearStatus === 'upcoming'
  const time = isDraft ? earlier(timeOn(addDays(today(), -3))) : timeOn(year.startsOn)
  const plan: FeePlanDto = {
    id: place.id(`fee-plan/${yearStatus}`),
    instituteId,
    academicYearId: year.id,
    status: isDraft ? 'draft' : 'published',
    publishScope: 'institute',
    publishedClassIds: [],
    publishedAt: isDraft ? null : time,
    updatedAt: time,
  }
  world.feePlans.add(plan)
  const classes = world.classes.where({ academicYearId: year.id })
  for (const { kind, name, amountOf, onlyFrom = 0 } of fees) {
    // The default of 0 lets classes without a number through as well. For the lab fee just classes
    // 11 and 12 remain, and `classAmounts` then has no entry for the others.
    const charged = classes.filter((schoolClass) => numberOf(schoolClass.name) >= onlyFrom)
    world.feeComponents.add({
      id: place.id(`fee/${yearStatus}/${name}`),
      instituteId,
      feePlanId: plan.id,
      kind,
      name,
      active: true,
      assignedToAll: onlyFrom === 0,
      assignedClassIds: onlyFrom === 0 ? [] : charged.map(({ id }) => id),
      classAmounts: Object.fromEntries(
        charged.map((schoolClass) => [schoolClass.id, amountOf(numberOf(schoolClass.name))]),
      ),
    })
  }
}

/**
 * All students of class 6 A pay the same reduced bus fee, every third student of 6 B pays a different one, and one
 * child in 3 A pays no tuition.
 */
function addConcessions(world: World) {
  const seatsOf = (label: string) => world.enrollments.where({ sectionId: sectionNamed(world, NEEMGROVE, label).id })
  // `fee` must be a name from FEES, since the component id is rebuilt from it in the same form as
  // in `addPlan`.
  const add = (studentId: string, fee: string, amount: number, note: string | null) =>
    world.feeConcessions.add({
      id: NEEMGROVE.id(`concession/${studentId}/${fee}`),
      instituteId: NEEMGROVE.instituteId,
      feePlanId: NEEMGROVE.id('fee-plan/active'),
      studentId,
      feeComponentId: NEEMGROVE.id(`fee/active/${fee}`),
      amount,
      note,
      updatedAt: timeOn(yearOf(world, NEEMGROVE, 'active').startsOn),
    })
  for (const { studentId } of seatsOf('CLASS-6-A')) add(studentId, 'Transport', 7000, null)
  // Seats 0, 3, 6 and 9 pay 4000, 7000, 6000 and 5000, because their remainders by 4 are 0, 3, 2
  // and 1. After that the amounts repeat.
  for (const [index, { studentId }] of seatsOf('CLASS-6-B').entries())
    if (index % 3 === 0) add(studentId, 'Transport', 4000 + (index % 4) * 1000, 'Gets on at a nearer stop.')
  // Relies on 3 A having at least eight enrollments.
  add(seatsOf('CLASS-3-A')[7]!.studentId, 'Tuition', 0, 'Child of a teacher.')
}

/**
 * The id and the receipt number are left out because they depend on the position among all
 * payments of the place, which is known only after sorting.
 */
type Payment = Omit<FeePayment, 'id' | 'receiptNo'>

/** Payments for one year's plan, made between two days. */
function paymentsFor(world: World, place: Place, yearStatus: string, from: string, until: string, habits: number[][]) {
  const random = new Random(`${place.key}/payment/${yearStatus}`)
  const feePlanId = place.id(`fee-plan/${yearStatus}`)
  const components = world.feeComponents.where({ feePlanId })
  const concessions = groupedBy(world.feeConcessions.where({ feePlanId }), ({ studentId }) => studentId)
  const seats = world.enrollments.where({ academicYearId: yearOf(world, place, yearStatus).id })
  // Both dates are parsed as midnight UTC, so the difference is a whole number of days.
  const days = (Date.parse(until) - Date.parse(from)) / DAY_MS

  return seats.flatMap(({ studentId, classId }) => {
    const bill = sumOf(billedLines(components, concessions.get(studentId) ?? [], classId))
    // Each share of the chosen habit becomes one payment, and an empty habit yields none. Shares
    // may add up to less or more than the bill.
    return random.pick(habits).map((share): Payment => {
      const day = addDays(from, 1 + random.below(days - 1))
      // A payment that falls on day 7 of the week moves back one day. The draw starts one day
      // after `from`, so even a moved payment is not earlier than `from`.
      const paidOn = weekday(day) === 7 ? addDays(day, -1) : day
      const method = random.pick(METHODS)
      // Amounts are rounded to whole hundreds: a bill of 48,600 with a share of 0.35 gives 17,010,
      // stored as 17,000. The whole amount is booked on the first component. Hours and minutes
      // start at 10, so they have two digits without padding.
      return {
        instituteId: place.instituteId,
        feePlanId,
        studentId,
        classId,
        feeComponentId: components[0]!.id,
        amount: Math.round((bill * share) / 100) * 100,
        method,
        note: method === 'cash' ? null : `No. ${100_000 + random.below(900_000)}`,
        paidOn,
        createdAt: timeOn(paidOn, `${10 + random.below(5)}:${10 + random.below(50)}`),
        voidedAt: null,
      }
    })
  })
}

/** Receipts are numbered in the order of the payments. */
function addPayments(world: World, place: Place, payments: Payment[]) {
  const inOrder = payments.toSorted((a, b) => (a.createdAt < b.createdAt ? -1 : 1))
  // Ids and receipts count from 0 on each call. A second call for the same place would reuse the
  // ids, so the payments of both years are passed in together.
  for (const [index, payment] of inOrder.entries()) {
    const id = place.id(`payment/${index}`)
    world.feePayments.add({ id, receiptNo: receiptNo(payment.paidOn, index), ...payment })
  }
}

export function addFees(world: World) {
  for (const yearStatus of ['completed', 'active', 'upcoming']) addPlan(world, NEEMGROVE, yearStatus, FEES)
  addConcessions(world)
  const { startsOn } = yearOf(world, NEEMGROVE, 'active')
  addPayments(world, NEEMGROVE, [
    // Late payments of last year's bills.
    ...paymentsFor(world, NEEMGROVE, 'completed', addDays(today(), -365), startsOn, [[0.5], [0.5], [0.5], [1], []]),
    ...paymentsFor(world, NEEMGROVE, 'active', startsOn, today(), HABITS),
  ])
  // Picks the payment at position 1500 in time order, so at least 1501 payments are needed. The
  // copy with the void fields is added under the same id.
  const mistake = world.feePayments.get(NEEMGROVE.id('payment/1500'))!
  const voidedAt = earlier(timeOn(addDays(mistake.paidOn, 1)))
  world.feePayments.add({ ...mistake, voidedAt, voidReason: 'Written down twice.' })

  // Peepal Bank charges tuition and books only, and its families pay the full bill in one or two
  // parts.
  addPlan(world, PEEPAL_BANK, 'active', FEES.slice(0, 2))
  const { startsOn: firstDay } = yearOf(world, PEEPAL_BANK, 'active')
  addPayments(world, PEEPAL_BANK, paymentsFor(world, PEEPAL_BANK, 'active', firstDay, today(), [[0.5, 0.5], [1]]))
}
