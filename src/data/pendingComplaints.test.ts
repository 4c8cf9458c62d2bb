import { afterEach, expect, test, vi } from 'vitest'
import { type ComplaintDto, refreshPendingComplaintsCount } from './complaints.ts'
import { countPendingPrincipalComplaints, subscribePendingComplaintsCount } from './pendingComplaints.ts'
import { openSchool } from './testing.ts'

afterEach(() => vi.unstubAllGlobals())

test.each<[number, string, Pick<ComplaintDto, 'status'> & Partial<ComplaintDto>]>([
  [1, 'pending', { status: 'pending', destination: 'principal_admin' }],
  [1, 'forwarded', { status: 'forwarded', destination: 'principal_admin' }],
  [0, 'a draft', { status: 'draft', destination: 'principal_admin' }],
  [0, 'answered', { status: 'resolved', destination: 'principal_admin' }],
  [0, 'for the class teacher', { status: 'pending', destination: 'class_teacher' }],
  [0, 'for nobody in particular', { status: 'pending' }],
])('%i for a complaint that is %s', (count, _, complaint) => {
  expect(countPendingPrincipalComplaints([complaint as ComplaintDto])).toBe(count)
})

test('a count that cannot be read is none, and its followers hear of it', async () => {
  const { instituteId, failNext } = await openSchool()
  const onRefresh = vi.fn()
  const unsubscribe = subscribePendingComplaintsCount(onRefresh)
  expect(await refreshPendingComplaintsCount(instituteId)).toBeGreaterThan(0)
  await failNext('/complaints', 500, 'Database offline')
  expect(await refreshPendingComplaintsCount(instituteId)).toBe(0)
  expect(await refreshPendingComplaintsCount(null)).toBe(0)
  expect(onRefresh).toHaveBeenCalledTimes(3)
  unsubscribe()
})
