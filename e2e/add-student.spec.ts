/*
 * Tests the form that adds a student, both when all goes well and when the session, the network or
 * the academic year changes under it. Saving takes more than one request: the student is created,
 * and the enrollment in a class is sent separately. Several tests therefore interrupt the
 * enrollment, which leaves a student who is saved but perhaps has no class. Others reload the page
 * or change the year to see which values the form keeps and which it asks for again.
 */
import { expect, type Page } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import { activateNextYear, changesSent, choose, expectAccessible, sessionOver, test } from './support.ts'

async function openForm(page: Page) {
  await page.getByRole('button', { name: 'Add student' }).click()
  await expect(page.getByLabel('First name')).toBeFocused()
}

/** Fills in the child's fields. The first one gets the focus by itself. */
async function enterChild(page: Page, firstName: string, rollNo: string) {
  // The keyboard types into whatever has the focus, so without this wait the first letters could
  // get lost. This also matters for a sibling, when the form starts again after saving.
  await expect(page.getByLabel('First name')).toBeFocused()
  await page.keyboard.type(firstName)
  await page.getByLabel('Surname').fill('Zutshi')
  await choose(page, 'Gender', 'Female')
  await page.getByLabel('Roll number').fill(rollNo)
}

async function enterParent(page: Page, name: string, phone: string) {
  await page.getByLabel('Parent name').fill(name)
  await page.getByLabel('Parent phone').fill(phone)
  await page.getByLabel('Address').fill('4 Temple Road')
}

test('two sisters are added one after the other, and their mother appears among the parents', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/parents')
  // Row 0 is the header. The parents are loaded before the mother exists, so her row at the end
  // proves that the list was brought up to date.
  await expect(page.getByRole('row').nth(1)).toBeVisible()
  await page.getByRole('link', { name: 'Students' }).click()
  await openForm(page)

  await enterChild(page, 'Ila', '501')
  await enterParent(page, 'Aabha Zutshi', '+91 98450-12345')
  // The country code, the space and the hyphen are dropped, which leaves ten digits.
  await expect(page.getByLabel('Parent phone')).toHaveValue('9845012345')
  await expect(page.getByText('a new parent will be created')).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Save & Add Sibling' }).click()
  await expect(page.getByText('Ila Zutshi created · assigned to Class 1 A · parent linked')).toBeVisible()

  await expect(page.getByLabel('First name')).toBeFocused()
  await expect(page.getByRole('button', { name: /Aabha Zutshi.*1 linked child/ })).toBeVisible()
  // Repeats the sister's name on purpose, to get the warning about a duplicate. Another first name
  // has to remove it.
  await enterChild(page, 'Ila', '502')
  await expect(page.getByText('Ila Zutshi (Class 1-A) is already a student.')).toBeVisible()
  await page.getByLabel('First name').fill('Uma')
  await expect(page.getByText('is already a student')).toBeHidden()
  const created: string[] = []
  // Counting starts after Ila was saved, so only Uma's requests are included. The double click
  // below must send just one.
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/students')) created.push(request.url())
  })
  await page.getByRole('button', { name: 'Create Student' }).dblclick()
  await expect(page.getByText('Uma Zutshi created')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(created).toHaveLength(1)

  await page.getByRole('link', { name: 'Parents' }).click()
  await expect(page.getByRole('row', { name: /Aabha Zutshi.*2/ })).toBeVisible()
})

test('choosing a known parent fills in the parent’s details', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  await openForm(page)
  await page.getByLabel('Parent phone').fill('9000001054')
  await page.getByRole('button', { name: /linked child/ }).click()
  await expect(page.getByLabel('Parent name')).not.toHaveValue('')
  await expect(page.getByLabel('Address')).not.toHaveValue('')

  // The first name is still empty, so the form has to move the focus there and describe the error.
  // The parent's name was filled in by the choice and must have no error.
  await page.getByRole('button', { name: 'Create Student' }).click()
  await expect(page.getByLabel('First name')).toBeFocused()
  await expect(page.getByLabel('First name')).toHaveAccessibleDescription('First name is required.')
  await expect(page.getByLabel('Parent name')).toHaveAccessibleDescription('')
})

test('a student whose enrollment meets the end of the session is in the class after the next sign-in', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/students')
  await openForm(page)
  await enterChild(page, 'Vaidehi', '503')
  await enterParent(page, 'Rohan Zutshi', '9845012346')
  const services = /\/(api|auth)\/v1\//
  // The session ends just when the enrollment is sent. The wider route is in place before this
  // answer goes out, so that no following request to either service can succeed.
  await page.route('**/api/v1/enrollments', async (route) => {
    await page.route(services, sessionOver)
    await sessionOver(route)
  })
  await page.getByRole('button', { name: 'Create Student' }).click()
  await expect(page).toHaveURL('/welcome')
  await expect(page.getByText('1 unsent change is saved on this device.')).toBeVisible()

  // Otherwise both services would go on answering that the session is over.
  await page.unrouteAll()
  await signIn(page, 'vidya.hegde')
  await page.goto('/students?q=Vaidehi+Zutshi')
  const enrollments = async () => (await changesSent(page)).filter(({ path }) => path.endsWith('/enrollments'))
  // The enrollment kept on the device is sent after the sign-in, at a time the test does not know,
  // so this polls.
  await expect.poll(enrollments).toHaveLength(1)
  await expect(page.getByRole('row', { name: /Vaidehi Zutshi.*Class 1/ })).toBeVisible()
})

test('without network the form keeps its values, and no student turns up later', async ({ openAs }) => {
  // The search shows that no such student exists yet. After the reload, the same empty result
  // proves that the failed attempt was not sent later.
  const page = await openAs('vidya.hegde', '/students?q=Vaidehi+Zutshi')
  await expect(page.getByText('No students found')).toBeVisible()
  await openForm(page)
  await enterChild(page, 'Vaidehi', '503')
  await enterParent(page, 'Rohan Zutshi', '9845012346')

  await page.context().setOffline(true)
  await page.getByRole('button', { name: 'Create Student' }).click()
  await expect(page.getByText('Network request failed')).toBeVisible()
  await expect(page.getByLabel('First name')).toHaveValue('Vaidehi')

  await page.context().setOffline(false)
  const question = page.waitForEvent('dialog')
  // Not awaited here, because the reload cannot finish until the question about leaving the page
  // is answered.
  const reloaded = page.reload()
  expect((await question).type()).toBe('beforeunload')
  await (await question).accept()
  await reloaded
  await expect(page.getByText('No students found')).toBeVisible()
})

test('after a lost answer, the restored form accepts the roll number that the child already has', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/students')
  await openForm(page)
  await enterChild(page, 'Ojas', '507')
  await enterParent(page, 'Mitra Zutshi', '9845012349')
  await page.route('**/api/v1/enrollments', async (route) => {
    // The service receives the enrollment, but its answer never reaches the page. The network goes
    // off before the abort, so that a repeated request cannot get through either.
    await route.fetch()
    await page.context().setOffline(true)
    await route.abort()
  })
  await page.getByRole('button', { name: 'Create Student' }).click()
  await expect(page.getByText('Ojas Zutshi is saved, but perhaps not in the class yet')).toBeVisible()

  await page.context().setOffline(false)
  await page.unrouteAll()
  page.on('dialog', (question) => void question.accept())
  await page.reload()
  await openForm(page)
  // The child already holds 507, so the next free number is 508. The form still has to keep 507
  // and accept it as the child's own.
  await expect(page.getByPlaceholder('Next free: 508')).toHaveValue('507')
  await page.getByRole('button', { name: 'Create Student' }).click()
  await expect(page.getByText('Ojas Zutshi created · assigned to Class 1 A')).toBeVisible()
})

test('when a colleague activates the next year meanwhile, the untouched class has to be chosen again', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/students')
  await openForm(page)
  await enterChild(page, 'Ojas', '504')
  await enterParent(page, 'Mitra Zutshi', '9845012347')
  // The form was filled in with a class of the old year, which the test never touched.
  await activateNextYear(page)

  // The first class of the next year is Class 10.
  const create = page.getByRole('button', { name: 'Create Student' })
  // The first attempt only reports that the class needs checking, and the second finds it empty.
  // Nothing is created until a class is chosen.
  await create.click()
  await expect(page.getByText('Check the class, then try again.')).toBeVisible()
  await create.click()
  await expect(page.getByText('Class is required.')).toBeVisible()
  // Differs from the first class of the new year, so the message below proves that the choice was
  // used and not a default.
  await choose(page, 'Class', 'Class 11')
  await create.click()
  await expect(page.getByText('Ojas Zutshi created · assigned to Class 11 A')).toBeVisible()
})

test('a sibling’s form that is restored in the next year keeps the parent, and asks for the class again', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', '/students')
  await openForm(page)
  await enterChild(page, 'Ojas', '505')
  await enterParent(page, 'Mitra Zutshi', '9845012348')
  await page.getByRole('button', { name: 'Save & Add Sibling' }).click()
  await expect(page.getByText('Ojas Zutshi created')).toBeVisible()
  await enterChild(page, 'Tara', '506')
  // The year changes while Tara's form is open, with a parent taken over from her brother's form
  // and not typed again.
  await activateNextYear(page)

  page.on('dialog', (question) => void question.accept())
  await page.reload()
  await openForm(page)
  await expect(page.getByLabel('First name')).toHaveValue('Tara')
  await expect(page.getByLabel('Parent name')).toHaveValue('Mitra Zutshi')
  // Until the classes of the new year are there, the form shows the old ones.
  await expect(page.getByRole('button', { name: /^Class/ })).toHaveText('Select…')
  // The parent survived the reload, but the class of the old year must not be used for Tara.
  await page.getByRole('button', { name: 'Create Student' }).click()
  await expect(page.getByText('Class is required.')).toBeVisible()
})
