import { expect } from '@playwright/test'
import { installClock, test } from './support.ts'

for (const { path, open, label } of [
  { path: '/reports', open: null, label: 'To' },
  { path: '/calendar', open: 'Add date', label: 'Date required' },
  { path: '/enrollments', open: 'Enroll student', label: 'Enrolled on' },
]) {
  test(`"${label}" on ${path} follows the day overnight until the user chooses a date`, async ({ openAs }) => {
    const page = await openAs('vidya.hegde', '/logo.svg')
    await installClock(page)
    await page.goto(path)
    if (open) await page.getByRole('button', { name: open }).click()
    const date = page.getByRole('textbox', { name: label, exact: true })
    await expect(date).toHaveValue(/\d/)
    const yesterday = await date.inputValue()
    await page.clock.fastForward('24:00:00')
    await expect(date).not.toHaveValue(yesterday)

    await date.fill('31/3/2025')
    await date.press('Tab')
    const chosen = await date.inputValue()
    await page.clock.fastForward('24:00:00')
    await expect(date).toHaveValue(chosen)
  })
}
