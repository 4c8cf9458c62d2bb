import { expect, type Page } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

/** Years decide whether anybody may write, so this school belongs to the journey alone. */
const SCHOOL = { code: 'TAMARIND', name: 'Tamarind Hill School', kind: 'school', status: 'active' }

const row = (page: Page, year: string) => page.getByRole('row', { name: year })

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
  const page = await openAs('anita.sen@platform.example', '/logo.svg')
  const token = await page.evaluate(() => JSON.parse(localStorage['tavrin.admin.supabase.auth.v1']).access_token)
  const headers = { Authorization: `Bearer ${token}` }
  const created = await page.request.post('/api/v1/institutes', { headers, data: SCHOOL })
  const { id } = (await created.json()).data
  const statuses = async () => {
    const answer = await page.request.get(`/api/v1/academic-years?institute_id=${id}`, { headers })
    return (await answer.json()).data.map((year: { name: string; status: string }) => `${year.name} ${year.status}`)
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
  await page.keyboard.press('Enter')
  await expect(row(page, '2027-2028')).toContainText('Active')
  await expect(row(page, '2026-2027')).toContainText('Completed')
  expect(await statuses()).toEqual(['2026-2027 active', '2027-2028 upcoming'])
  await page.context().setOffline(false)
  await expect.poll(statuses).toEqual(['2027-2028 active', '2026-2027 completed'])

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
  expect(await statuses()).toEqual(['2026-2027 active', '2027-2028 archived'])
})
