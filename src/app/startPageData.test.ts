/*
 * Checks that a URL alone starts the first requests of its page, given a stored session and
 * institute, and that nothing is requested when one of these or a valid record id is lacking. The
 * school from the test helpers records the requests.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openSchool, type School } from '../data/testing.ts'
import { startPageData } from './startPageData.ts'

let school: School
beforeEach(async () => {
  school = await openSchool()
})

const visit = (pathname: string) => startPageData({ location: { pathname } })
const session = () => localStorage.setItem('tv_admin_session_v1', '{"authSource":"api","userId":"u"}')
const institute = () => localStorage.setItem('tavrin.admin.activeInstituteId.v1', school.instituteId)

test('the first data of a page loads by its URL alone', async () => {
  session()
  institute()
  visit('/parents')
  visit(`/students/${school.idOf('students')}`)
  // The code loads before the data, which takes time on a busy machine.
  await expect.poll(() => school.requests, { timeout: 60_000 }).toHaveLength(2)
  // Sorted, because the two visits load independently and their requests may come in either order.
  expect(school.requests.toSorted()).toEqual([
    `/parents?institute_id=${school.instituteId}&limit=100`,
    `/students/${school.idOf('students')}`,
  ])
})

test.each([
  ['for a visitor', '/subjects', [institute]],
  ['without an institute', '/subjects', [session]],
  ['for a URL without a valid record id', '/students/12', [session, institute]],
])('nothing is requested %s', async (_, path, known) => {
  for (const keep of known) keep()
  visit(path)
  // Without this wait, the empty list would pass before the loaded code had a chance to request
  // anything.
  await vi.dynamicImportSettled()
  expect(school.requests).toEqual([])
})
