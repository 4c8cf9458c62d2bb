import { expect, test } from 'vitest'
import { type ComplaintDto, countPendingPrincipalComplaints } from './complaints.ts'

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
