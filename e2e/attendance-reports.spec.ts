/*
 * Opens the attendance report of a past day, and checks that a click on a class leads to its
 * register with the same numbers of present and absent pupils.
 */
import { expect } from '@playwright/test'
import { today } from '../standin/kit/time.ts'
import { expectAccessible, rowOf, serviceOf, test } from './support.ts'

test('a line of the reports leads to the register that it counts', async ({ openAs }) => {
  // An image from the same origin gives access to its local storage before the application itself
  // has started.
  const page = await openAs('vidya.hegde', '/logo.svg')
  // The attendance module is off until an administrator switches it on.
  await page.evaluate(() => localStorage.setItem('tavrin.admin.enabledModules.v1', '{"attendance":true}'))
  const { get, instituteId } = await serviceOf(page)
  const registers: { attendanceDate: string }[] = await get(`/attendance/registers?institute_id=${instituteId}`)
  // Takes the last register in the service's order that is older than today.
  const lastDay = registers.findLast(({ attendanceDate }) => attendanceDate < today())?.attendanceDate

  await page.goto(`/attendance?view=reports&date=${lastDay}`)
  const line = rowOf(page, 'Class 7 · Sec A')
  await expect(line).toBeVisible()
  await expectAccessible(page)
  // The first three cells are skipped. Read the numbers before the click, which leaves the report.
  const [, , , present, absent] = await line.locator('td').allInnerTexts()
  await line.click()
  await expect(page.getByText(`P ${present}`, { exact: true })).toBeVisible()
  await expect(page.getByText(`A ${absent}`, { exact: true })).toBeVisible()
  await expect(page.getByText('Class 7 · Sec A · Full day')).toBeVisible()
})
