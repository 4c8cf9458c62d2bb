/*
 * Hires an approved candidate as a teacher, first with obstacles and then successfully. The form
 * is submitted without a login number, then after the candidate seems to have withdrawn, and
 * finally with everything in order. The same dialog stays open through all three attempts, so its
 * entries must survive the refusals.
 */
import { expect } from '@playwright/test'
import { changesSent, expectAccessible, rowOf, test } from './support.ts'

test('the office hires a candidate who has accepted', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/careers')
  await expectAccessible(page)
  await page.getByRole('link', { name: 'Approved — hire as teacher' }).click()
  // Finds the row by its button, so the test takes a candidate who can still be hired, whatever
  // the name.
  const candidate = page.getByRole('row').filter({ has: page.getByRole('button', { name: 'Convert to teacher' }) })
  const name = (await candidate.locator('.tv-person-name__name').textContent())!
  await candidate.getByRole('button', { name: 'Convert to teacher' }).click()

  const dialog = page.getByRole('dialog')
  await expect(dialog.getByLabel('Full name')).toHaveValue(name)
  await dialog.getByLabel('Create Teacher Harbelle account').check()
  await dialog.getByRole('button', { name: 'Create teacher' }).click()
  const phone = dialog.getByRole('textbox', { name: 'Login mobile' })
  // The first attempt goes no further than the form, which puts the focus on the field still to be
  // filled in.
  await expect(phone).toBeFocused()
  await expectAccessible(page)
  await phone.fill('+91 98860 11223')

  // The candidate withdraws while the office fills in the form.
  const list = '**/careers/applications?*'
  // Changes the status only in the answer that the page receives. The service still holds the
  // approval, so the last attempt can succeed once the route is gone.
  await page.route(list, async (route) => {
    const response = await route.fetch()
    const { data } = await response.json()
    return route.fulfill({ response, json: { data: data.map((one: object) => ({ ...one, status: 'withdrawn' })) } })
  })
  await dialog.getByRole('button', { name: 'Create teacher' }).click()
  await expect(page.getByText(`${name} is no longer approved.`)).toBeVisible()
  // The page has to notice the withdrawal before it sends any change for the application.
  expect((await changesSent(page)).filter(({ path }) => path.includes('/careers/'))).toEqual([])
  // Wait for running requests, because the page may just be reloading the list of applications.
  await page.unrouteAll({ behavior: 'wait' })

  await dialog.getByRole('button', { name: 'Create teacher' }).dblclick()
  await expect(page.getByText(`${name} hired as teacher · Harbelle account pending`)).toBeVisible()
  await expect(page.getByText('No approved applicants waiting to be hired as teachers.')).toBeVisible()

  await page.getByRole('link', { name: 'All applications' }).click()
  await rowOf(page, name).getByRole('link', { name: 'Open teacher' }).click()
  await expect(page.getByText(name)).toHaveCount(1)
})
