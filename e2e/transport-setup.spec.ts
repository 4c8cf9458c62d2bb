import { expect, type Page } from '@playwright/test'
import { choose, expectAccessible, holdBack, keptOnDevice, serviceOf, test } from './support.ts'

const row = (page: Page, name: string) => page.getByRole('row', { name })

async function openForm(page: Page, name: string) {
  await page.getByRole('button', { name: `Actions for ${name}` }).click()
  await page.getByRole('menuitem', { name: 'Edit' }).click()
}

test('a route gets its bus, its driver, its stops and its riders, and is frozen', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/transport?view=drivers')
  await page.getByRole('button', { name: 'Add Driver' }).click()
  await page.getByLabel('Name').fill('Ravi Pawar')
  await page.getByLabel('Phone').fill('+91 98765 43210')
  await page.getByLabel('License number').fill('MH12 2020 0001')
  await choose(page, 'Assigned vehicle', /BUS-04/)
  await page.getByLabel('App account PIN').pressSequentially('48a')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('App account PIN must be 4–8 digits')).toBeVisible()

  // A PIN is never stored on the device to be sent later.
  await page.context().setOffline(true)
  await page.getByLabel('App account PIN').fill('907153')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByRole('alert')).toBeVisible()
  expect(await keptOnDevice(page)).not.toContain('907153')
  await page.context().setOffline(false)
  const answer = await holdBack(page, /\/transport\/drivers$/)
  const sent = page.waitForRequest((request) => request.method() === 'POST')
  await page.getByRole('button', { name: 'Save' }).dblclick()
  await sent
  expect(await keptOnDevice(page)).toMatch(/driver \S+ sent/)
  expect(await keptOnDevice(page)).not.toContain('907153')
  answer()
  await expect(row(page, 'Ravi Pawar')).toContainText(/BUS-04.*PIN set/)

  // The driver submits a stop, and the page shows it without a reload.
  await page.getByRole('link', { name: 'Stops' }).click()
  await expect(row(page, 'Sugar Mill')).toBeVisible()
  const { get, instituteId } = await serviceOf(page)
  const routes = await get(`/transport/routes?institute_id=${instituteId}`)
  const market = routes.find(({ name }: { name: string }) => name === 'Market Lane')
  await page.request.post('/dev/transport/stops', { data: { route_id: market.id, name: 'Vegetable Market' } })
  await page.getByPlaceholder('Search stops…').fill('vegetable')
  await row(page, 'Vegetable Market').getByRole('button', { name: 'Publish' }).click()
  await expect(row(page, 'Vegetable Market')).toContainText('Published')
  await openForm(page, 'Vegetable Market')
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.evaluate(() =>
    navigator.clipboard.writeText('https://www.google.com/maps/place/Green+Park+Gate/@18.6139,74.0209,17z'),
  )
  await page.getByLabel('Paste link or coordinates').press('ControlOrMeta+V')
  await expect(page.getByLabel('Location label')).toHaveValue('Green Park Gate (18.61390, 74.02090)')
  await page.getByRole('button', { name: 'Save stop' }).click()
  await expect(row(page, 'Vegetable Market')).toContainText('Green Park Gate')

  await page.getByRole('link', { name: 'Students' }).last().click()
  // The riders are known once all students of the school are loaded.
  await page.locator('tbody [data-row]').first().waitFor()
  await page.getByRole('button', { name: 'Add student' }).click()
  // The list changes until the first class is chosen.
  await expect(page.getByRole('dialog').getByLabel('Section')).not.toContainText('All sections')
  await choose(page, 'Route / bus', 'Market Lane · BUS-04')
  const students = page.getByRole('dialog').getByRole('checkbox')
  await students.nth(0).check()
  await students.nth(1).check()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Assign 2' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.getByPlaceholder('Search student, route, or stop…').fill('Market Lane')
  await expect(page.locator('tbody [data-row]')).toHaveCount(2)

  await page.getByRole('link', { name: 'Routes' }).click()
  await expect(row(page, 'Market Lane')).toContainText('Ravi Pawar')
  await row(page, 'Market Lane').click()
  await page.getByRole('button', { name: 'Lock Route' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Lock Route' }).click()
  await expect(page.getByText('Locked by')).toBeVisible()
  await page.goBack()
  await expect(row(page, 'Market Lane')).toContainText('Locked')
})

test('two colleagues change one bus, and each keeps what the other has done', async ({ openAs }) => {
  const [first, second] = await Promise.all([
    openAs('vidya.hegde', '/transport?view=vehicles'),
    openAs('vidya.hegde', '/transport?view=vehicles'),
  ])
  await openForm(first, 'BUS-04')
  await openForm(second, 'BUS-04')
  await first.getByLabel('Capacity').fill('30')
  await second.getByLabel('Notes').fill('New tyres')
  await first.getByRole('button', { name: 'Save' }).click()
  await expect(row(first, 'BUS-04')).toContainText('30')
  await second.getByRole('button', { name: 'Save' }).click()
  await expect(row(second, 'BUS-04')).toContainText('30')
  await row(second, 'BUS-04').click()
  await expect(second.getByText('New tyres')).toBeVisible()
  await expect(second.getByRole('link', { name: 'Market Lane' })).toBeVisible()
})
