/*
 * Renders the preview in a browser with an in-memory history, then walks through the tabs by their
 * links. For each view it expects the level-one heading and one known text, which shows that the
 * view's data was drawn and not just its frame.
 */
import { createMemoryHistory, RouterProvider } from '@tanstack/react-router'
import { afterAll, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { createPreview } from './createPreview.ts'
import { DEMO_VIEWS } from './views.ts'

afterAll(() => localStorage.clear())

/** A text that each view shows from the demonstration data. */
const FIGURES: Record<string, RegExp> = {
  monitor: /· 3 classes pending$/,
  reports: /^14 rows/,
  analytics: /^\d+ absent slots/,
  dashboard: /^2,842$/,
  applicants: /^8 applications$/,
  marks: /^Unit Test 1/,
  calendar: /^Independence Day$/,
  transport: /^Isha Nair \(10-B\)/,
  notices: /^2 unread$/,
  accounts: /^Isha Nair, 10-B$/,
}

test('the preview page opens every view with its figures', async () => {
  await page.viewport(1200, 900)
  const router = createPreview(createMemoryHistory())
  await render(<RouterProvider router={router as never} />)
  // The link is found by the short label and the heading by the title; both fall back to the
  // label. A new view also needs an entry in FIGURES.
  for (const { view, label, shortLabel = label, title = label } of DEMO_VIEWS) {
    await page.getByRole('navigation').getByRole('link', { name: shortLabel }).click()
    await expect.element(page.getByRole('heading', { level: 1, name: title })).toBeVisible()
    await expect.element(page.getByText(FIGURES[view]!).first()).toBeVisible()
  }
})
