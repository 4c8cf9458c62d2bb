/*
 * Follows one student transfer from request to completion, with a single user who plays both sides
 * by switching institutes through `workAt`. The source side requests, the destination accepts and
 * picks a class, and the student list confirms the arrival. Afterwards the same transfer is read
 * from both sides, so the steps cannot change places.
 */
import { expect, type Page } from '@playwright/test'
import { expectAccessible, rowOf, test } from './support.ts'

/**
 * `present` is the text that the switch shows now, either its prompt or the current institute's
 * short code. A caller therefore has to know where the page stands before it switches.
 */
async function workAt(page: Page, present: string, institute: RegExp) {
  await page.getByRole('button', { name: present }).first().click()
  await page.getByRole('option', { name: institute }).click()
}

test('a student handed over to another institute arrives there, and each side sees its own', async ({ openAs }) => {
  const page = await openAs('arjun.menon', '/academic-management?view=transfers')
  await workAt(page, 'Select institute…', /Neemgrove/)
  await expect(rowOf(page, 'Outgoing').first()).toBeVisible()
  await expectAccessible(page)

  await page.getByRole('button', { name: 'Initiate transfer' }).click()
  await expect(page.getByText('Destination institute and source student are required')).toBeVisible()

  // The user's other institutes are suggested by name.
  const destination = page.locator('datalist option').filter({ hasText: 'Peepal Bank' })
  // The suggestion shows the name, but its value is the id that the field needs.
  await page.getByLabel('Destination institute ID').fill((await destination.getAttribute('value'))!)
  const student = 'Aditi Agarwal'
  await page.getByLabel('Source student').fill('Class 12')
  await page.getByRole('option', { name: `${student} · Class 12` }).click()
  // The double click must make one transfer. With two, the next check would match two rows and
  // fail.
  await page.getByRole('button', { name: 'Initiate transfer' }).dblclick()
  await expect(rowOf(page, student)).toContainText('Outgoing')
  // The source can still withdraw, but accepting is left to the destination.
  await expect(rowOf(page, student).getByRole('button')).toHaveText(['Cancel'])

  await workAt(page, 'NEEMGROVE', /Peepal Bank/)
  await expect(rowOf(page, student)).toContainText('Incoming')
  await rowOf(page, student).getByRole('button', { name: 'Accept' }).click()
  await page.getByRole('button', { name: 'Class required' }).click()
  await page
    .getByRole('option', { name: /2nd Year/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'Confirm accept' }).click()
  await expect(rowOf(page, student)).toContainText('Completed')
  await expect(page.getByRole('button', { name: 'Hide accept' })).toHaveCount(0)

  await page.goto(`/students?q=${encodeURIComponent(student)}`)
  await expect(rowOf(page, student)).toContainText('2nd Year')

  await page.goto('/academic-management?view=transfers')
  await expect(rowOf(page, student)).toContainText('Incoming')
  await workAt(page, 'PEEPAL-JC', /Neemgrove/)
  // The row that read Incoming at the destination reads Outgoing here. `\s*` allows for the two
  // labels having no space between them.
  await expect(rowOf(page, student)).toContainText(/Outgoing\s*Completed/)
})
