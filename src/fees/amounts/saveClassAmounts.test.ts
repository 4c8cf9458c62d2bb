import { expect, test, vi } from 'vitest'
import { createApiClient } from '../../core/api/client.ts'
import { feeClassIds, feeClassLabel } from '../../data/fees/feeClassLabels.ts'
import { openSchool } from '../../data/testing.ts'
import { saveClassAmounts } from './saveClassAmounts.ts'

test('a fee is created once, and two users changing different classes keep both amounts', async () => {
  const { instituteId, world } = await openSchool()
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  const plan = world.feePlans.where({ academicYearId: year!.id })[0]!
  const classes = world.classes.where({ academicYearId: plan.academicYearId })
  for (const { id } of world.feeComponents.where({ feePlanId: plan.id })) world.feeComponents.delete(id)
  const save = (amounts: Record<string, number>) =>
    saveClassAmounts({ planId: plan.id, kind: 'tuition', amounts, ...feeClassIds(classes.map(feeClassLabel)) })

  // Two users save from screens that do not show any fee yet.
  await save({ 'Class 1': 500 })
  await save({ 'Class 2': 700 })
  const [tuition, ...others] = world.feeComponents.where({ feePlanId: plan.id })
  expect(others).toEqual([])
  expect(new Set(Object.values(tuition!.classAmounts))).toEqual(new Set([500, 700]))

  await expect(save({ 'Class 3': 1, 'Class 99': 1 })).rejects.toThrow('No class id mapped for "Class 99"')
  expect(world.feeComponents.get(tuition!.id)!.classAmounts).toEqual(tuition!.classAmounts)
})

test.each([
  ['new', []],
  ['known', [{ id: '31d55c0f-80b6-452b-b5a3-b0022e04e816', kind: 'tuition', classAmounts: {} }]],
])('offline, changed amounts of a %s fee are not queued, as they could overwrite others', async (_, components) => {
  const queueOfflineWrite = vi.fn()
  const client = createApiClient({
    fetchImpl: async (_url, init) =>
      init?.method === 'GET' ? Response.json({ data: components }) : Promise.reject(new TypeError('Failed to fetch')),
    getBaseUrl: () => 'https://service.test',
    getAccessToken: async () => 'token',
    queueOfflineWrite,
  })
  const classIds = feeClassIds([{ id: 'class-1', label: 'Class 1' }])
  const planId = '195c0f5f-a622-46ec-bb51-7987864e87a2'
  vi.useFakeTimers()
  const saved = saveClassAmounts({ planId, kind: 'tuition', amounts: { 'Class 1': 5 }, ...classIds }, client)
  const refusal = expect(saved).rejects.toThrow('Network request failed')
  await vi.runAllTimersAsync()
  await refusal
  vi.useRealTimers()
  expect(queueOfflineWrite).not.toHaveBeenCalled()
})
