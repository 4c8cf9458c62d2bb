/*
 * Changes an institute through the settings forms and checks that a save touches only what the
 * user typed, that the frame follows a saved name and logo, and that an operator can create a new
 * institute. The tests work through the page like a user; the first one also reads the stored
 * settings from the service, since two people's changes have to come together there. Requests or
 * the network are held off where a state in between has to be seen.
 */
import { expect } from '@playwright/test'
import { choose, expectAccessible, holdBack, serviceOf, test } from './support.ts'

test('the public profile changes nothing but what was typed, also when it waits for the network', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/institute')
  await expect(page).toHaveURL('/settings')
  const { get, instituteId } = await serviceOf(page)
  const save = page.getByRole('button', { name: 'Save public profile' })
  await expect(save).toBeVisible()
  await expectAccessible(page)

  // Cuts off this user only; the colleague below still reaches the service.
  await page.context().setOffline(true)
  await page.getByLabel('Vision').fill('To see far')
  await save.dblclick()
  await expect(page.getByText('Saved offline')).toBeVisible()
  // A second change while the first still waits. The form must go on showing both, not fall back
  // to the values the service has.
  await page.getByLabel('Ranking').fill('First of the town')
  await save.click()
  await expect(page.getByLabel('Ranking')).toHaveValue('First of the town')
  await expect(page.getByLabel('Vision')).toHaveValue('To see far')

  // The colleague changes another setting and another field of the same profile while the saves
  // above wait. If those sent the whole form, "To mend" or "before_result" would be overwritten
  // with older values.
  const colleague = await openAs('vidya.hegde', '/academic-management?view=settings')
  await colleague.getByRole('radio', { name: 'Promote Before' }).click()
  await expect(colleague.getByText('Promotion workflow saved')).toBeVisible()
  await colleague.goto('/settings')
  await colleague.getByLabel('Mission').fill('To mend')
  await colleague.getByRole('button', { name: 'Save public profile' }).click()
  await expect(colleague.getByText('Institute profile saved')).toBeVisible()

  await page.context().setOffline(false)
  // The waiting saves go out at no fixed moment after the network returns, hence the poll. Fields
  // not listed here are ignored by the comparison.
  await expect
    .poll(async () => (await get(`/institutes/${instituteId}/settings`)).settings)
    .toMatchObject({
      promotionWorkflow: 'before_result',
      profile: { name: 'Neemgrove School', vision: 'To see far', ranking: 'First of the town', mission: 'To mend' },
    })
})

test('the frame shows a new name and logo of the institute at once', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/settings')
  const name = page.getByRole('form', { name: 'Identity' }).getByLabel('Name')
  const save = page.getByRole('button', { name: 'Save identity' })
  // A single space has to count as an empty name.
  await name.fill(' ')
  await save.click()
  await expect(page.getByText('Name and code are required')).toBeVisible()
  await name.fill('Neemgrove Public School')
  await save.click()
  await expect(page.locator('.tv-switcher')).toContainText('Neemgrove Public School')
  // Until the form is saved, its button has another name, and its fields take no changes.
  await expect(save).toBeVisible()

  // Setting the institute to inactive needs a confirmation, because it locks out the whole school.
  await choose(page, 'Status', 'Inactive')
  await save.click()
  await expect(page.getByRole('dialog')).toContainText('locked out immediately')
  await page.getByRole('button', { name: 'Cancel' }).click()
  // Put the choice back, so that the photo is the only unsaved change when the test tries to leave
  // below.
  await choose(page, 'Status', 'Active')

  // The chooser opens during the click, so the wait has to begin before it and is awaited
  // afterwards.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: 'Change photo' }).click()
  // The screenshot serves as a real PNG. The page turns it into a JPEG, as the address of the
  // image shows.
  await (await chooser).setFiles({ name: 'School.png', mimeType: 'image/png', buffer: await page.screenshot() })
  await expect(page.getByAltText('Neemgrove School logo')).toHaveAttribute('src', /^data:image\/jpeg/)
  await page.getByRole('button', { name: 'Platform', exact: true }).click()
  await page.getByRole('button', { name: 'Stay' }).click()
  await page.getByRole('button', { name: 'Save public profile' }).click()
  await expect(page.locator('.tv-institute-mark').first()).toHaveAttribute('src', /^data:image\/jpeg/)
})

test('an operator opens a new institute and works in it', async ({ openAs }) => {
  const page = await openAs('anita.sen@platform.example', '/settings')
  // In small letters on purpose: the code must be recognised as taken although the institute shows
  // it in capitals.
  await page.getByLabel('Code').fill('neemgrove')
  await page.getByLabel('Name').fill('Lotus Pond School')
  await page.getByRole('button', { name: 'Create institute' }).click()
  await expect(page.getByText('An institute with this code already exists.')).toBeVisible()
  await page.getByLabel('Code').fill('LOTUS')
  // Once the steps of its set-up are counted, a new institute shows only these.
  const countSteps = await holdBack(page, '**/api/v1/academic-years?**')
  // The second click must neither create another institute nor bring up the message about a code
  // in use.
  await page.getByRole('button', { name: 'Create institute' }).dblclick()
  await expect(page.getByText('Institute created · Lotus Pond School')).toBeVisible()
  await expect(page.getByRole('form', { name: 'Identity' }).getByLabel('Name')).toHaveValue('Lotus Pond School')
  // Let go only after the form was checked, because the page moves on to the set-up as soon as it
  // has the count.
  countSteps()
  await expect(page).toHaveURL('/setup')
})
