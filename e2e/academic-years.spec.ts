/*
 * Follows a new school through its academic years in one long test, in which each step needs the
 * state left by the one before. The rows show what the page believes, while `statuses` asks the
 * service, so the two can be compared while the network is off. The notice that a year is required
 * has to be visible exactly when no year is active.
 */
import { expect, type Page } from '@playwright/test'
import { expectAccessible, serviceOf, test } from './support.ts'

/** A new school, which has no academic year yet. */
const SCHOOL = { code: 'TAMARIND', name: 'Tamarind Hill School', kind: 'school', status: 'active' }

const row = (page: Page, year: string) => page.getByRole('row', { name: year })

/**
 * Dates are typed with the day first: 2026 gives the label "2026-2027", from 1 June 2026 to 30
 * April 2027.
 */
async function createYear(page: Page, start: number) {
  await page.getByRole('button', { name: 'Create Academic Year' }).click()
  await page.getByLabel('Label').fill(`${start}-${start + 1}`)
  await page.getByLabel('Start date').fill(`1/6/${start}`)
  await page.getByLabel('End date').fill(`30/4/${start + 1}`)
  await page.getByRole('button', { name: 'Save' }).click()
}

async function act(page: Page, year: string, action: string) {
  await row(page, year).getByRole('button', { name: 'Actions' }).click()
  await page.getByRole('menuitem', { name: action }).click()
}

test('a school opens its first year and moves on to the next one, even without network', async ({ openAs }) => {
  // Opens an image instead of a view, so that the school exists before the application is loaded
  // below.
  const page = await openAs('anita.sen@platform.example', '/logo.svg')
  const { create, get } = await serviceOf(page)
  const id = await create('/institutes', SCHOOL)
  // Keeps the order of the service's answer, in which the active year comes first in the lists
  // expected below.
  const statuses = async () => {
    const years: { name: string; status: string }[] = await get(`/academic-years?institute_id=${id}`)
    return years.map(({ name, status }) => `${name} ${status}`)
  }

  await page.goto('/academic-management')
  await page.getByRole('main').getByRole('button', { name: SCHOOL.name }).first().click()
  const lock = page.getByText('Academic year required')
  await expect(lock).toBeVisible()
  await createYear(page, 2026)
  await expect(row(page, '2026-2027')).toContainText('Active')
  await expect(lock).toHaveCount(0)
  await createYear(page, 2027)
  await expect(row(page, '2027-2028')).toContainText('Upcoming')
  await expectAccessible(page)

  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Activate 2027-2028' }).click()
  await page.getByLabel('Type "confirm"').fill('confirm')
  await page.getByLabel('Type "confirm"').press('Enter')
  await expect(row(page, '2027-2028')).toContainText('Active')
  await expect(row(page, '2026-2027')).toContainText('Completed')
  // The page already shows the new year as active, but the service still has the old state.
  expect(await statuses()).toEqual(['2026-2027 active', '2027-2028 upcoming'])
  await page.context().setOffline(false)
  // Polls, because the change is sent some time after the network returns.
  await expect.poll(statuses).toEqual(['2027-2028 active', '2026-2027 completed'])

  // Has to wait before the click, or the event could be missed.
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'CSV' }).click()
  expect((await download).suggestedFilename()).toMatch(/^academic-year-records-.+\.csv$/)

  await act(page, '2027-2028', 'Archive')
  await page.getByRole('button', { name: 'Archive', exact: true }).click()
  await expect(lock).toBeVisible()
  await act(page, '2026-2027', 'Activate again')
  await page.getByLabel('Type "confirm"').fill('confirm')
  await page.getByRole('button', { name: 'OK' }).click()
  await expect(lock).toHaveCount(0)
  await expect.poll(statuses).toEqual(['2026-2027 active', '2027-2028 archived'])
})
