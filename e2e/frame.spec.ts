/*
 * Tests what the pages have in common: swiping between modules, scroll position, layout shifts,
 * the search, and where the focus goes. The swipe test creates its own touch context and signs in
 * by itself, while the others get a signed-in page from openAs. Where a loading state matters, the
 * requests are held back before the page or the search sends them, the waiting state is checked,
 * and only then are they answered.
 */
import { type CDPSession, expect } from '@playwright/test'
import { signIn } from '../scripts/sign-in.mjs'
import { databaseOffline, expectAccessible, holdBack, serviceOf, test } from './support.ts'

/** Swipes horizontally from one x position to another. */
async function swipe(finger: CDPSession, from: number, to: number) {
  const at = (x: number) => [{ x, y: 400 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(from) })
  // Five moves lie between touch and release, as with a real finger. From 300 to 100 they are at
  // 260, 220, 180, 140 and 100.
  for (let step = 1; step <= 5; step++) {
    const x = from + ((to - from) * step) / 5
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(x) })
  }
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('a swipe opens the next module of the section, and before the first one the menu', async ({ browser }) => {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  await signIn(page, 'vidya.hegde')
  await page.goto('/teachers')
  const bar = page.getByRole('navigation', { name: 'People modules' })
  await expect(bar.getByRole('link', { name: 'Teachers' })).toHaveAttribute('aria-current', 'page')
  /** Waits for the page itself, because its URL is there before it. */
  const isOpen = async (name: string) => {
    // The heading and the path share one name, so Photos is expected at /photos.
    await expect(page).toHaveURL(`/${name.toLowerCase()}`)
    await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible()
  }

  const finger = await context.newCDPSession(page)
  await isOpen('Teachers')
  // Moving the finger to the left opens the next module and to the right the previous one. Each
  // swipe waits for the page before it, because it would otherwise land on a page that is about to
  // be replaced.
  await swipe(finger, 300, 100)
  await isOpen('Photos')
  await swipe(finger, 100, 300)
  await isOpen('Teachers')
  await swipe(finger, 100, 300)
  await isOpen('Students')
  await swipe(finger, 100, 300)
  // Students is the first module, so the same swipe now opens the menu, and the URL has to stay.
  await expect(page.getByRole('dialog', { name: 'Navigation menu' })).toBeVisible()
  await expect(page).toHaveURL('/students')
})

test('a new page starts at its top, and going back restores the scroll position', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/classes')
  await page.setViewportSize({ width: 390, height: 600 })
  const main = page.getByRole('main')
  // The main element scrolls here and not the window, so window.scrollY would tell nothing.
  const offset = () => main.evaluate((element) => element.scrollTop)
  // The classes are moved once their years are known.
  await expect(main.getByRole('heading', { name: /Active$/ })).toBeVisible()
  const link = main.getByRole('link', { name: 'View class' }).nth(5)
  await link.scrollIntoViewIfNeeded()
  const before = await offset()
  // The list must really be scrolled. With an offset near 0, a position that was lost would look
  // the same as one that was restored.
  expect(before).toBeGreaterThan(100)

  await link.click()
  await expect(page).toHaveURL(/\/classes\/./)
  // The URL changes before the scroll position is settled, so the offset is polled instead of read
  // once.
  await expect.poll(offset).toBe(0)
  await page.goBack()
  await expect.poll(offset).toBe(before)
})

test('a page has no layout shift while its data loads', async ({ openAs }) => {
  // Starting on a plain image leaves time to hold back the requests before the app sends its first
  // one.
  const page = await openAs('vidya.hegde', '/logo.svg')
  // Without the user and the institute, there is no frame yet.
  const answer = await holdBack(page, /\/api\/v1\/(?!me\b|institutes\b)/)
  await page.goto('/students')
  // The loading state must have been painted before the answers arrive. Otherwise there would be
  // nothing for the rows to shift.
  await expect(page.getByText('Loading students…')).toBeVisible()
  answer()
  await expect(page.getByRole('row').nth(1)).toBeVisible()
  await expect(page.getByRole('link', { name: 'Setup Done' })).toBeVisible()
  await expect(page.getByRole('link', { name: /unread/ })).toBeVisible()
  const shifts = await page.evaluate(async () => {
    // The last shift is known only after its frame.
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
    const observer = new PerformanceObserver(() => {})
    // With buffered, the observer also receives shifts from before it existed. takeRecords then
    // fetches them directly, which is why its callback can stay empty.
    observer.observe({ type: 'layout-shift', buffered: true })
    return observer.takeRecords().length
  })
  expect(shifts).toBe(0)
})

test('the search opens a page by keyboard alone, even when typing fast', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/fees')
  await expect(page.getByRole('main')).toBeVisible()
  await page.keyboard.press('Control+k')
  await expect(page.getByRole('option', { name: /Class/ }).first()).toBeVisible()
  await expectAccessible(page)

  // Press Enter right after pasting, before the results have re-rendered.
  await Promise.all([page.keyboard.insertText('all stud'), page.keyboard.press('Enter')])
  await expect(page).toHaveURL('/students')
  await expect(page.getByRole('heading', { name: 'Students', level: 1 })).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expectAccessible(page)
})

test('on a slow connection the search says that students are loading, and then finds them by number', async ({
  openAs,
}) => {
  // Start on a page that loads no students, so that the search has to load them.
  const page = await openAs('vidya.hegde', '/subjects')
  await expect(page.getByRole('main')).toBeVisible()
  const refuse = await holdBack(page, '**/api/v1/students?**', databaseOffline)
  // This wait is set up before the typing that triggers the request. The pattern ignores case, so
  // the search may send the number in either form.
  const asked = page.waitForRequest(/q=ne-0799/i)
  await page.keyboard.press('Control+k')
  await page.getByRole('combobox', { name: 'Search' }).fill('NE-0799')
  await asked
  const search = page.getByRole('dialog', { name: 'Search' })
  await expect(search).toContainText('Loading students')
  // While the answer is outstanding, an empty list must not be presented as a final result.
  await expect(search).not.toContainText('No results')

  refuse()
  await expect(search).toContainText('Could not load students.')
  // The route has to go before the click, or the new attempt would be held back as well.
  await page.unroute('**/api/v1/students?**')
  await search.getByRole('button', { name: 'Try again' }).click()
  await expect(search.getByRole('option')).toContainText('NE-0799')
  await expect(search.getByRole('combobox')).toBeFocused()

  // The service can't search by id, so the page has to find the student itself.
  const { get, instituteId } = await serviceOf(page)
  const [student] = await get(`/students?institute_id=${instituteId}&limit=10&q=NE-0799`)
  // The first eight characters of the id are typed, and the option must still show the student by
  // number.
  await search.getByRole('combobox').fill(student.id.slice(0, 8))
  await expect(search.getByRole('option')).toContainText('NE-0799')
})

for (const width of [390, 1440]) {
  test(`at ${width} px the focus moves to a new page’s heading, and after going back to its row`, async ({
    openAs,
  }) => {
    const page = await openAs('vidya.hegde', '/students')
    await page.setViewportSize({ width, height: 800 })
    // The focusable element is either the row itself or a direct child of it, so the locator
    // accepts both.
    const rows = page.locator('[data-row][tabindex="0"], [data-row] > [tabindex="0"]')
    // Focus the last row until more rows have loaded and the first one is out of view.
    await expect(async () => {
      await rows.last().focus()
      // The limit of 300 ms lets a try fail quickly. toPass then runs the whole block again and
      // focuses the row that is last by that time.
      await expect(rows.first()).not.toBeInViewport({ timeout: 300 })
    }).toPass()
    await page.keyboard.press('Enter')
    await expect(page).toHaveURL(/students\/./)
    await expect(page.getByRole('heading', { level: 1 })).toBeFocused()

    // The last part of the URL is the student’s id, which the row carries as data-row. It
    // identifies the row even if its position has changed after going back.
    const id = page.url().split('/').at(-1)
    await page.goBack()
    await expect(page.locator(`[data-row="${id}"]:focus, [data-row="${id}"] :focus`)).toBeInViewport()
  })
}
