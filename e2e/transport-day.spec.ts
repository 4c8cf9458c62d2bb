/*
 * Drives the transport pages through a working day: emergencies, changes to a running trip,
 * failing data and the passage of midnight. Events from outside, such as a driver's call or a
 * broken service, are made through the `/dev` addresses, and the open page has to notice them
 * without help. The last two tests replace the page's clock, which must happen before the
 * transport page loads so that its timers run on the new clock.
 */
import { expect, type Page } from '@playwright/test'
import { expectAccessible, installClock, serviceOf, test } from './support.ts'

/**
 * The heading identifies the card, so a bus number elsewhere in another item does not match.
 */
const card = (page: Page, bus: string) =>
  page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: bus }) })

/** Returns a function that raises an emergency on today's trip of a bus. */
async function driversOf(page: Page) {
  // The trips are read once, so the returned function can raise several emergencies without
  // reading them again. It throws for a bus that has no trip among them.
  const { get, instituteId } = await serviceOf(page)
  const trips: { id: string; vehicleNumber: string }[] = await get(`/transport/trips?institute_id=${instituteId}`)
  return async (bus: string) => {
    const trip = trips.find(({ vehicleNumber }) => vehicleNumber === bus)
    await page.request.post('/dev/transport/emergencies', { data: { trip_id: trip!.id } })
  }
}

test('a call for help is seen at once and closed with the note that was written for it', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/transport?view=emergencies')
  const callForHelp = await driversOf(page)
  const note = page.getByLabel('Resolve note')
  await note.fill('Another bus is on its way')
  await expectAccessible(page)

  await callForHelp('BUS-03')
  await expect(page.getByRole('button', { name: 'BUS-03 · Rekha Shetty' })).toBeVisible()
  // The new emergency is first in the list, but the note still belongs to the one it was written for.
  await expect(note).toHaveValue('Another bus is on its way')
  await page.getByRole('button', { name: 'Mark resolved' }).click()
  await expect(page.getByText('Emergency resolved')).toBeVisible()
  // One emergency was open, BUS-03 made it two, and resolving leaves one. The history grows from
  // one to two in the same step.
  await expect(page.getByRole('tab', { name: 'Active (1)' })).toBeVisible()
  // The field is emptied, so the old note cannot be sent for the emergency that is still open.
  await expect(note).toHaveValue('')
  await page.getByRole('tab', { name: 'History (2)' }).click()
  await page.getByRole('button', { name: 'BUS-02 · Farhan Ahmed' }).click()
  await expect(page.getByText(/Resolved by Vidya Hegde — Another bus is on its way/)).toBeVisible()

  // A new emergency is also shown on the other tabs of the page.
  await page.getByRole('link', { name: 'Vehicles' }).click()
  await callForHelp('BUS-01')
  // BUS-03 was not resolved, so BUS-01 makes it two.
  await expect(page.getByRole('link', { name: '2 open emergencies' })).toBeVisible()

  // Offline, the page must say that its data may be out of date.
  await page.getByRole('link', { name: 'SOS' }).click()
  await page.context().setOffline(true)
  await expect(page.getByText(/Not up to date/)).toBeVisible()
  await page.context().setOffline(false)
  // The warning has to go by itself once the connection is back.
  await expect(page.getByText(/Not up to date/)).toBeHidden()
})

test('the office takes a student off a trip for today, and a driver out of service', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/transport')
  await expect(page.getByRole('link', { name: 'Active trips 3' })).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('link', { name: 'Monitor trips' }).click()
  // The word is part of the route's name, Station Road, which BUS-03 drives.
  await page.getByPlaceholder('Search bus, driver, route…').fill('station')
  await expect(card(page, 'BUS-03')).toBeVisible()
  await expect(card(page, 'BUS-02')).toBeHidden()
  await page.getByRole('link', { name: 'Open Station Road · BUS-03' }).click()
  await expect(page.getByText('39 expected onboard · 1 not riding')).toBeVisible()
  await expectAccessible(page)

  // `delay` holds the mouse button down for 200 ms in each click, so the second click can meet a
  // page that has already changed. It must not take off another student: 39 and 1 become 38 and 2,
  // still 40 together.
  await page.getByRole('button', { name: 'Remove today: Anil Rao' }).dblclick({ delay: 200 })
  await expect(page.getByText('38 expected onboard · 2 not riding')).toBeVisible()
  await page.getByRole('button', { name: 'Deactivate driver' }).click()
  await expect(page.getByText('Driver deactivated (history preserved)')).toBeVisible()
  await page.getByRole('link', { name: 'Close' }).click()
  // Closing the trip returns to the list with its search kept.
  await expect(page.getByPlaceholder('Search bus, driver, route…')).toHaveValue('station')

  await page.getByRole('link', { name: 'Board' }).click()
  await page
    .getByRole('listitem')
    .filter({ hasText: 'Student Anil Rao' })
    .getByRole('button', { name: 'Cancel today' })
    .click()
  await expect(page.getByText('Student Anil Rao')).toBeHidden()
  // Cancelling one entry must leave the other student's in place.
  await expect(page.getByText('Student Yash Fernandes')).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('link', { name: 'Drivers' }).click()
  await expect(page.getByRole('row', { name: 'Rekha Shetty' })).toContainText('inactive')
})

test('missing bus positions and a failing service are reported as such', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  await page.clock.install()
  await page.goto('/transport?view=trips')
  const bus = card(page, 'BUS-03')
  await expect(bus).toContainText(/GPS: .* · Live/)
  // The high number of times keeps each later read failing, so no repeated request can succeed
  // during the test.
  await page.request.post('/dev/faults', {
    data: { path: '/api/v1/transport', method: 'GET', status: 500, message: 'Database down', times: 9999 },
  })
  // `runFor` takes minutes and seconds here, so this is eleven minutes. It fires each timer as
  // often as it falls due, so repeated reads take place as they would in real time.
  await page.clock.runFor('11:00')
  // The `s` flag lets the dot match line breaks between the two texts.
  await expect(bus).toContainText(/GPS stale.*Location unavailable/s)
  await expect(page.getByText(/Not up to date.*Database down/)).toBeVisible()

  await page.reload()
  await page.getByRole('link', { name: 'Home' }).last().click()
  await expect(page.getByText('Database down').first()).toBeVisible()
  // The dots stand where a number would be, so a failed read is not shown as zero emergencies.
  await expect(page.getByRole('link', { name: 'Emergencies …' })).toBeVisible()
})

test('a monitor that stays open overnight goes on with the new day', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/logo.svg')
  // A day's jump would otherwise make the session look expired, so its end is counted from the
  // page's clock.
  await installClock(page)
  await page.goto('/transport?view=trips')
  await expect(page.getByText('3 active')).toBeVisible()
  // `fastForward` fires due timers at most once, like a computer that wakes from sleep. The page
  // is not reloaded, so it must notice the new date itself and drop yesterday's three trips.
  await page.clock.fastForward('24:00:00')
  await expect(page.getByText('No trips yet')).toBeVisible()
})
