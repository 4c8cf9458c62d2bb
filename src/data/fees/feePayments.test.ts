import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createAdminQueryClient } from '../../core/query/client.ts'
import { fetchAdminQuery } from '../../core/query/useAdminQuery.ts'
import { openSchool, type School } from '../testing.ts'
import { studentFeeAccountQuery } from './feeAccount.ts'
import { feePaymentsQuery } from './feePayments.ts'

let school: School
beforeAll(async () => {
  school = await openSchool()
})

let client: ReturnType<typeof createAdminQueryClient>
beforeEach(() => {
  client = createAdminQueryClient()
})

/** Two payments of different students under one plan. */
function paymentsOfTwo() {
  const [one] = school.world.feePayments.where({ instituteId: school.instituteId, voidedAt: null })
  const { feePlanId, studentId } = one!
  const other = school.world.feePayments
    .where({ feePlanId, voidedAt: null })
    .find((payment) => payment.studentId !== studentId)
  return [one!, other!] as const
}

const paid = (feePlanId: string, studentId: string) =>
  school.world.feePayments.where({ feePlanId, studentId, voidedAt: null }).map(({ id }) => id)

test.each(['loaded before', 'still loading'])(
  'a payment and a void show in the list of all payments that is %s, without reading it again',
  async (state) => {
    const [one, other] = paymentsOfTwo()
    const { feePlanId: planId, classId } = one
    const all = feePaymentsQuery(school.instituteId, planId)
    const openAccount = (studentId: string) =>
      fetchAdminQuery(client, studentFeeAccountQuery(school.instituteId, { planId, studentId, classId }), 0)

    const reach = fetch
    let letGo = () => {}
    const held = new Promise<void>((resolve) => {
      letGo = resolve
    })
    vi.stubGlobal('fetch', async (input: string, init?: RequestInit) => {
      const answer = await reach(input, init)
      if (state === 'still loading' && input.includes('/fees/payments?') && !input.includes('student_id')) await held
      return answer
    })
    school.requests.length = 0
    const loading = fetchAdminQuery(client, all, 0)
    if (state === 'loaded before') await loading
    else await expect.poll(() => school.requests).toHaveLength(1)

    school.world.feePayments.add({ ...one, id: crypto.randomUUID() })
    school.world.feePayments.add({ ...other, voidedAt: new Date().toISOString() })
    await Promise.all([openAccount(one.studentId), openAccount(other.studentId)])
    letGo()
    await loading.finally(() => vi.stubGlobal('fetch', reach))

    const shown = client.getQueryData<{ id: string; studentId: string }[]>(all.queryKey)!
    for (const { studentId } of [one, other]) {
      const own = shown.filter((payment) => payment.studentId === studentId).map(({ id }) => id)
      expect(own.toSorted()).toEqual(paid(planId, studentId).toSorted())
    }
    expect(school.requests.filter((path) => path === `/fees/payments?plan_id=${planId}`)).toHaveLength(1)
  },
)
