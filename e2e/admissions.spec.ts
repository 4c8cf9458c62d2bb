/*
 * Drives the admissions screens through the browser as a clerk does, then checks the outcome on
 * screen and in the service's own data. The first test carries one applicant from submitted
 * through review and approval to an enrolled student, the second has two pages convert the same
 * application, and the third examines what the admin page hands to the portal popup. Steps within
 * a test build on the state that earlier steps left, so their order matters. The helper at the top
 * asks the service directly, so a duplicate record is noticed even where a screen shows one row.
 */
import { expect, type Page } from '@playwright/test'
import { NEEMGROVE } from '../standin/firstData/place.ts'
import { choose, expectAccessible, rowOf, serviceOf, test } from './support.ts'

/**
 * Returns the raw matches for a search text. The limit of 10 leaves room for duplicates, so a
 * length of 1 in the tests really means one record.
 */
const found = async (page: Page, people: 'students' | 'parents', text: string): Promise<unknown[]> =>
  (await serviceOf(page)).get(`/${people}?institute_id=${NEEMGROVE.instituteId}&limit=10&q=${text}`)

test('a clerk checks the documents of an applicant, approves and makes a student of Class 5', async ({ openAs }) => {
  // Cache the student list on the device first: the new student must appear in it later.
  const page = await openAs('vidya.hegde', '/students')
  await expect(rowOf(page, 'NE-').first()).toBeVisible()
  await page.goto('/admissions?stage=submitted')
  // Counting starts at 0, so this takes the second row, below the header. The name is read from
  // the page and identifies the applicant in all later steps.
  const name = (await page.getByRole('row').nth(1).locator('.tv-person-name__name').textContent())!
  await expectAccessible(page)
  // The office takes applications into review in the portal.
  await page.request.post(`/dev/admissions/applications/${await rowOf(page, name).getAttribute('data-row')}`, {
    data: { status: 'review' },
  })
  // The status was changed by a direct request, not by the page, so the page is loaded again
  // before the review queue is opened.
  await page.reload()
  await page.getByRole('link', { name: 'In review queue' }).click()

  await rowOf(page, name).click()
  const dialog = page.getByRole('dialog')
  await expectAccessible(page)
  const document = dialog.getByRole('group', { name: 'Birth certificate' })
  // Start listening before the click, or a page that opens quickly would be missed. Awaiting it
  // here would block, because the click comes afterwards.
  const opening = page.context().waitForEvent('page')
  await dialog.getByRole('group', { name: 'Student photo' }).getByRole('button', { name: 'Preview' }).click()
  const photo = await opening
  await expect(photo.locator('svg')).toBeVisible()
  await photo.close()
  // Asking for a new upload and then verifying the same document must take the request for the
  // upload away again.
  await document.getByRole('button', { name: 'Resubmit' }).click()
  await expect(dialog.getByText('Please re-upload.')).toBeVisible()
  await document.getByRole('button', { name: 'Verify' }).click()
  await expect(dialog.getByText('Please re-upload.')).toBeHidden()
  await dialog.getByRole('button', { name: 'Approve' }).click()

  await dialog.getByRole('button', { name: 'Convert to student' }).click()
  // The form splits the full name at the first space: "Asha Rao" would give "Asha" here.
  await expect(dialog.getByLabel('First name')).toHaveValue(name.split(' ')[0]!)
  await expectAccessible(page)
  await choose(dialog, /^Class/, 'Class 5')
  await choose(dialog, 'Section', 'ROSE')
  // Read the phone number while the form is still open, because it is the key for counting the
  // parents at the end.
  const phone = await dialog.getByLabel('Parent phone').inputValue()
  // The double click tries to submit twice. The two counts of 1 at the end show that one student
  // and one parent came of it.
  await dialog.getByRole('button', { name: 'Create student' }).dblclick()
  await expect(page.getByText('Student enrolled')).toBeVisible()

  await page.getByText('After you add them as a student').getByRole('link', { name: 'Students' }).click()
  await page.getByPlaceholder('Search by name or ID…').fill(name)
  await rowOf(page, name).click()
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible()
  await expect(page.getByText('Class 5-ROSE').first()).toBeVisible()
  expect(await found(page, 'students', name)).toHaveLength(1)
  expect(await found(page, 'parents', phone)).toHaveLength(1)
})

test('neither a lost answer nor a second clerk makes a second student', async ({ openAs }) => {
  // Waiting for the focus makes sure that the form is ready before its values are read or
  // overwritten.
  const openForm = async (page: Page) => {
    await rowOf(page, 'Class 5').getByRole('button', { name: 'Convert to student' }).click()
    await expect(page.getByLabel('First name')).toBeFocused()
  }
  const path = '/admissions?stage=to-convert'
  // Both pages load the list before either converts, so the second one goes on working with an
  // application that it still believes to be open.
  const [page, colleague] = await Promise.all([openAs('vidya.hegde', path), openAs('vidya.hegde', path)])
  await openForm(page)
  await openForm(colleague)
  const name = `${await page.getByLabel('First name').inputValue()} ${await page.getByLabel('Surname').inputValue()}`
  // The different surname marks the second attempt: had it been stored, the search for "Typed" at
  // the end would find it.
  await colleague.getByLabel('Surname').fill('Typed')

  await page.route(
    /convert-to-student/,
    async (route) => {
      // The request reaches the service and is carried out, and then the page gets a connection
      // error instead of the answer. Aborting without the fetch would test a request that never
      // arrived. The route applies once, so a repeated request passes.
      await route.fetch()
      await route.abort('connectionreset')
    },
    { times: 1 },
  )
  await page.getByRole('button', { name: 'Create student' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(rowOf(page, 'Class 5')).toBeHidden()

  await colleague.getByRole('button', { name: 'Create student' }).click()
  await expect(colleague.getByText(`${name} is already a student.`).first()).toBeVisible()
  // The refusal must not throw away what the clerk has typed.
  await expect(colleague.getByLabel('Surname')).toHaveValue('Typed')
  expect(await found(page, 'students', name)).toHaveLength(1)
  expect(await found(page, 'students', 'Typed')).toHaveLength(0)
})

test('the portal opens signed in, and without long delay when the service is slow', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/admissions')
  // A minimal portal page: it listens first and then reports that it is ready, because an answer
  // sent before the listener exists would be lost. The name from the answer becomes its visible
  // text.
  const portalPage = `<script>
    addEventListener('message', ({ data }) => { document.body.textContent = data.profile.name })
    opener.postMessage({ type: 'tavrin:admissions-profile-ready' }, '*')
  </script>`
  // The route belongs to the context, because the popup is a page of its own and routes of the
  // opening page do not cover it.
  await page
    .context()
    .route('http://localhost:5177/**', (route) =>
      route.fulfill({ contentType: 'text/html', body: `<body>${portalPage}</body>` }),
    )
  // Opens the portal and decodes the handoff parameter of its address, which is JSON in base64.
  const open = async () => {
    const opening = page.waitForEvent('popup')
    await page.getByRole('button', { name: 'Open Admissions portal' }).click()
    const portal = await opening
    await portal.waitForURL(/setup-from-admin/)
    const handoff = new URL(portal.url()).searchParams.get('handoff')!
    return { portal, payload: JSON.parse(Buffer.from(handoff, 'base64').toString()) }
  }

  // Stop the page's clock, because the service has only four seconds, and real time depends on how busy the machine is.
  await expect(page.getByRole('button', { name: 'Open Admissions portal' })).toBeVisible()
  await page.clock.install()
  // Jumps a minute ahead and stops there, so no timeout of the page can run out until the test
  // moves the clock itself.
  await page.clock.pauseAt(Date.now() + 60_000)
  const { portal, payload } = await open()
  expect(payload).toMatchObject({ email: 'vidya.hegde@neemgrove.example', dest: 'institute', code: expect.any(String) })
  await expect(portal.getByText('Neemgrove School')).toBeVisible()
  await portal.close()

  let isAsked = false
  // The handler neither continues nor answers the request, so it stays pending like one to a very
  // slow service.
  await page.route(/handoff\/issue/, () => void (isAsked = true))
  // Not awaited yet, because the portal address comes only after the clock has been moved below.
  const late = open()
  await expect.poll(() => isAsked).toBe(true)
  // Five seconds exceed the limit of four. The poll above makes sure that the request was under
  // way before the time passes.
  await page.clock.runFor(5000)
  expect((await late).payload).not.toHaveProperty('code')
})
