/*
 * Checks which complaints count as open for the principal: both the status and the destination
 * must fit.
 */
import { expect, test } from 'vitest'
import { type ComplaintListItem, countPendingPrincipalComplaints } from './complaints.ts'

// Each row is counted alone, so the expected number is 1 or 0. The last row has no destination,
// which must not count as the principal's.
test.each<[number, string, Pick<ComplaintListItem, 'backendStatus'> & Partial<ComplaintListItem>]>([
  [1, 'pending', { backendStatus: 'pending', destination: 'principal_admin' }],
  [1, 'forwarded', { backendStatus: 'forwarded', destination: 'principal_admin' }],
  [0, 'a draft', { backendStatus: 'draft', destination: 'principal_admin' }],
  [0, 'answered', { backendStatus: 'resolved', destination: 'principal_admin' }],
  [0, 'for the class teacher', { backendStatus: 'pending', destination: 'class_teacher' }],
  [0, 'for nobody in particular', { backendStatus: 'pending' }],
])('%i for a complaint that is %s', (count, _, complaint) => {
  expect(countPendingPrincipalComplaints([complaint as ComplaintListItem])).toBe(count)
})
