import { expect } from '@playwright/test'
import { today } from '../standin/kit/time.ts'
import { chooseSection, test } from './support.ts'

test('a marks sheet prints whole, without its buttons and the page behind', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/marks')
  await page.getByRole('row').nth(1).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog.getByRole('row').nth(1)).toBeVisible()

  await page.emulateMedia({ media: 'print' })
  await expect(page.locator('main')).toBeHidden()
  await expect(dialog.getByRole('button')).toHaveCount(0)
  // Paper has no scrollbars: the last student must be inside every box around the sheet.
  const cutBy = await dialog
    .getByRole('row')
    .last()
    .evaluate((row) => {
      const boxes: string[] = []
      for (let box = row.parentElement; box; box = box.parentElement) {
        const cuts = getComputedStyle(box).overflowY !== 'visible' && box !== document.body
        if (cuts && box.getBoundingClientRect().bottom < row.getBoundingClientRect().bottom) boxes.push(box.className)
      }
      return boxes
    })
  expect(cutBy).toEqual([])
})

test('a printed register shows who was absent, without any background', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', `/student-attendance?date=${today()}`)
  await chooseSection(page, 'Class 8', 'B')
  const markOf = (isAbsent: boolean) =>
    page
      .getByRole('group', { name: 'Students' })
      .locator(`[aria-pressed="${isAbsent}"] svg`)
      .first()
      .evaluate((mark) => getComputedStyle(mark).color)
  expect(await markOf(true)).toBe('rgb(255, 255, 255)')

  await page.emulateMedia({ media: 'print' })
  expect(await markOf(true)).not.toBe('rgb(255, 255, 255)')
  expect(await markOf(false)).not.toBe('rgb(255, 255, 255)')
})

test('a register that is not taken prints empty circles instead of claiming that students are present', async ({
  openAs,
}) => {
  const page = await openAs('vidya.hegde', `/student-attendance?date=${today()}`)
  await chooseSection(page, 'Class 10', 'A')
  const markOf = (roll: number) => page.getByRole('button', { name: `, roll ${roll},` }).locator('svg')
  await markOf(3).click()
  await expect(page.getByText('1 absent', { exact: true })).toBeVisible()
  await expect(markOf(4)).toBeVisible()

  await page.emulateMedia({ media: 'print' })
  await expect(markOf(4)).toBeHidden()
  await expect(markOf(3)).toBeVisible()
  await expect(page.getByTitle('Present', { exact: true })).toBeHidden()
})

test('printed complaints have dates, because "yesterday" is wrong the next day', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/complaints')
  const age = /^(yesterday|\d+[mhd] ago)$/m
  await expect(page.getByText(age).first()).toBeVisible()
  // Firefox copies the page for printing as soon as the event has been handled.
  const paper = await page.evaluate(() => {
    dispatchEvent(new Event('beforeprint'))
    return document.querySelector('main')!.innerText
  })
  expect(paper).not.toMatch(age)
})

test('a list that a phone shows as cards prints as a table', async ({ openAs }) => {
  const page = await openAs('vidya.hegde')
  await page.setViewportSize({ width: 390, height: 844 })
  await page.goto('/enrollments')
  await expect(page.getByRole('listitem').filter({ hasText: 'Roll' }).first()).toBeVisible()
  // Browsers copy the page or count its sheets as soon as the event has been handled.
  const rows = await page.evaluate(() => {
    dispatchEvent(new Event('beforeprint'))
    return document.querySelectorAll('main tbody tr').length
  })
  expect(rows).toBeGreaterThan(1000)
  await page.evaluate(() => dispatchEvent(new Event('afterprint')))
  await expect(page.getByRole('table')).toHaveCount(0)
})
