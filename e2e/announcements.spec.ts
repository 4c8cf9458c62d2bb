/*
 * Follows announcements from the editor to the list, and compares the requests with what the user
 * changed. The first test plans one for the teachers and then corrects, publishes, pins and
 * archives it, with each step relying on the state before it. The second test writes one notice
 * for two classes without a mouse, so it depends on where the focus goes after each action.
 */
import { expect } from '@playwright/test'
import { choose, expectAccessible, test } from './support.ts'

test('an announcement is planned for the teachers, corrected, published, pinned and archived', async ({ openAs }) => {
  const title = 'Staff picnic'
  const page = await openAs('vidya.hegde', '/announcements')
  const dialog = page.getByRole('dialog')
  const row = page.getByRole('row', { name: title })
  // The schedule picker opens as a second dialog over the editor, and taking the last one reaches
  // whichever is on top. The exact name keeps similar buttons apart.
  const press = (name: string) => dialog.last().getByRole('button', { name, exact: true }).click()
  const act = async (action: string) => {
    const menu = row.getByRole('button', { name: 'Announcement actions' })
    // The menu does not open while the last action is under way.
    await expect(menu).toHaveAttribute('aria-busy', 'false')
    await menu.click()
    await page.getByRole('menuitem', { name: action }).click()
  }
  // Call this before the action and await it afterwards, because it sees only requests that start
  // later.
  const change = () => page.waitForRequest((request) => request.method() === 'PATCH')
  // Collects the bodies of all POST requests. One entry at the end means that neither the empty
  // form, Enter in the title nor the double click created an extra announcement.
  const created: unknown[] = []
  page.on('request', (request) => request.method() === 'POST' && created.push(request.postDataJSON()))
  await expectAccessible(page)

  await page.getByRole('button', { name: 'New announcement' }).click()
  await press('Publish now')
  await expect(dialog.getByText('Enter a title.')).toBeVisible()
  await dialog.getByLabel('Title').fill(` ${title} `)
  await page.keyboard.press('Enter')
  await choose(dialog, 'Visibility', 'Teachers')
  await dialog.getByRole('button', { name: 'Schedule' }).first().click()
  // The 15th of next month lies in the future on whatever day the test runs.
  await press('Next month')
  await dialog.last().getByRole('group').getByRole('button', { name: '15', exact: true }).click()
  await page.keyboard.press('Escape')
  await expectAccessible(page)
  // Two buttons are called "Schedule": the first opens the picker, the last submits the form.
  await dialog.getByRole('button', { name: 'Schedule', exact: true }).last().dblclick()
  await expect(page.getByText(`"${title}" scheduled · Teachers`)).toBeVisible()
  expect(created).toEqual([
    expect.objectContaining({
      title,
      body: null,
      audience_scope: 'teachers',
      audience_label: 'Teachers',
      section_id: null,
      scheduled_at: expect.stringMatching(/-15T.*Z$/),
      publish_now: false,
    }),
  ])

  // Correcting the title sends neither the audience nor the time.
  await row.click()
  await dialog.getByLabel('Title').fill(`${title} in the garden`)
  const correction = change()
  await dialog.getByRole('button', { name: 'Schedule', exact: true }).last().click()
  // The comparison is exact, so an unchanged audience or time in the body would fail here.
  expect((await correction).postDataJSON()).toEqual({ title: `${title} in the garden` })
  await expect(row).toContainText('Admin · Teachers')

  await act('Edit')
  // Without its time the planned announcement can be saved as a draft, which the next action then
  // publishes.
  await press('Remove schedule')
  await press('Save draft')
  await expect(row).toContainText('Draft')
  await act('Publish')
  await expect(row).toContainText('Published')
  const pin = change()
  await act('Pin')
  expect((await pin).postDataJSON()).toEqual({ pinned: true })
  await expect(row).toContainText('(pinned)')
  await act('Archive')
  await expect(row).toHaveCount(0)
})

test('a notice for two classes is written once, with the keyboard alone', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/announcements')
  await page.getByRole('button', { name: 'New announcement' }).press('Enter')
  await expect(page.getByLabel('Title')).toBeFocused()
  await page.keyboard.type('No sports')
  await page.getByLabel('Visibility').focus()
  // Typing the first letters selects the class option in the list, after which the field for class
  // and section can be used.
  await page.keyboard.type('cl')
  await page.keyboard.press('Tab')
  await page.getByRole('combobox', { name: 'Class · section' }).focus()
  await page.keyboard.type('9a')
  // A list of one text also demands that there is exactly one option, so Enter cannot pick another
  // class.
  await expect(page.getByRole('option')).toHaveText(['Class 9 · Sec A'])
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Publish & next class' }).press('Enter')
  // The form stays open with its title and returns to the class field, so only the next class has
  // to be typed.
  await expect(page.getByRole('combobox', { name: 'Class · section' })).toBeFocused()
  await page.keyboard.type('9b')
  await expect(page.getByRole('option')).toHaveText(['Class 9 · Sec B'])
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Publish now' }).press('Enter')
  // Exactly two rows, the newer one first.
  await expect(page.getByRole('row', { name: 'No sports' })).toHaveText([/Class 9 · Sec B/, /Class 9 · Sec A/])
})
