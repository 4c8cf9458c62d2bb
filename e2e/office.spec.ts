/*
 * Puts the student pages through the ways people really handle them: keyboard only, the back
 * button on a narrow screen, double clicks, two tabs, and roles that lack write access or have yet
 * to choose an institute. Elements are found by role and label, so the accessible names are tested
 * along the way. Where a key or click depends on loaded data, a visible row or text is awaited
 * first.
 */
import { expect } from '@playwright/test'
import { test } from './support.ts'

/** Everyday tasks of office staff, on computers and phones. */

test('a student is added with the keyboard alone', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  // Keys go one by one to whatever has the focus at that moment, so a wrong tab order sends the
  // following text to the wrong field.
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  const type = (text: string) => page.keyboard.type(text)

  // Rows count from 0 and the first is the header, so row 1 is the first student. Its appearance
  // shows that the list has loaded.
  await expect(page.getByRole('row').nth(1)).toBeVisible()
  // The slash has to move the focus into the search field, because nothing else directs the name
  // typed next.
  await press('/')
  await type('Yamini Zacharia')
  await expect(page.getByText('No students found')).toBeVisible()
  await page.getByRole('button', { name: 'Add Student' }).focus()
  await press('Enter')
  await expect(page.getByLabel('First name')).toBeFocused()
  await type('Yamini')
  await press('Tab')
  await type('Zacharia')
  await press('Tab')
  // In a field with choices, the typed text finds the entry, Enter takes it and Tab moves on.
  await type('class 7')
  await press('Enter', 'Tab')
  await type('b')
  await press('Enter', 'Tab')
  await type('f')
  await press('Enter')
  const rollNumber = page.getByLabel('Roll number')
  await rollNumber.focus()
  // The proposed number may appear late, so the pattern waits until the placeholder ends in
  // digits. Removing all other characters then turns "Next free: 12" into "12".
  await expect(rollNumber).toHaveAttribute('placeholder', /^Next free: \d+$/)
  await type((await rollNumber.getAttribute('placeholder'))!.replace(/\D/g, ''))
  await press('Tab')
  await type('Leela Zacharia')
  await press('Tab')
  await type('9000011777')
  await press('Tab')
  await type('4 Temple Road')
  // After the last button, Tab goes through the browser's toolbar and back to the start of the dialog.
  await press('Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Tab')
  await expect(page.getByLabel('Surname')).toBeFocused()
  // Enter in a text field submits the form, so no button has to be reached.
  await press('Enter')

  await expect(page.getByText('Yamini Zacharia created · assigned to Class 7 B · parent linked')).toBeVisible()
  // Once the dialog has closed, the focus must return to the button that opened it. Otherwise a
  // keyboard user would have to start again from the top.
  await expect(page.getByRole('button', { name: 'Add Student' })).toBeFocused()
  await expect(page.getByRole('row', { name: /Yamini Zacharia.*Class 7-B/ })).toBeVisible()
})

test('going back on a phone asks before it discards what was typed', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/teachers')
  await page.setViewportSize({ width: 390, height: 844 })
  await page.getByRole('link', { name: 'Students' }).click()
  await page.getByRole('button', { name: 'Add student' }).click()
  await page.getByLabel('First name').fill('Ottilie')
  // `history.back()` returns at once, while `page.goBack` would wait for a navigation. Here the
  // step back leads to a question first.
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: 'Keep editing' }).click()
  await expect(page.getByLabel('First name')).toHaveValue('Ottilie')
  await expect(page).toHaveURL('/students')
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: 'Discard' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // Even the confirmed step back ends at the list and not at the teachers page visited before it:
  // going back only closes the dialog.
  await expect(page).toHaveURL('/students')

  const openForm = async () => {
    await page.getByRole('link', { name: 'Abhay Chauhan' }).first().click()
    await page.getByRole('button', { name: 'Edit' }).click()
  }
  // Moving through the fields without a change needs no confirmation.
  await openForm()
  await page.getByLabel('Date of birth').first().press('Tab')
  await page.getByRole('link', { name: 'Back to students' }).click()
  await expect(page).toHaveURL('/students')

  await openForm()
  await page.getByLabel('House').fill('Banyan')
  await page.getByRole('link', { name: 'Back to students' }).click()
  await page.getByRole('button', { name: 'Stay' }).click()
  await expect(page.getByLabel('House')).toHaveValue('Banyan')
  await page.getByRole('link', { name: 'Back to students' }).click()
  await page.getByRole('button', { name: 'Leave' }).click()
  await expect(page).toHaveURL('/students')
})

test('a double click does what one click does', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/students')
  // Each press is held for 60 milliseconds, which gives the page time to react to the first click
  // before the second one arrives.
  const twice = { delay: 60 }
  await page.getByRole('button', { name: 'Add Student' }).dblclick(twice)
  // If the second click closed the list of choices again, the next step would find no option.
  await page.getByLabel('Gender').dblclick(twice)
  await page.getByRole('option', { name: 'Female' }).dblclick(twice)
  await expect(page.getByLabel('Gender')).toContainText('Female')
  await page.getByRole('button', { name: 'Cancel' }).dblclick(twice)
  await page.getByRole('button', { name: 'Discard' }).dblclick(twice)
  await expect(page.getByRole('dialog')).toHaveCount(0)

  // The second click lands on a link of the page that the first click opens. It must not follow that link.
  await page.getByRole('row').nth(1).click()
  await expect(page.getByText('Linked guardians')).toBeVisible()
  // The position can only be measured on the student's page. After the return to the list, the
  // same spot lies on a row, and a double click there opens the page and then hits the link.
  const guardian = await page.getByRole('main').locator('a[href^="/parents/"]').first().boundingBox()
  await page.goBack()
  await expect(page.getByRole('row').nth(1)).toBeVisible()
  await page.mouse.dblclick(guardian!.x + 5, guardian!.y + 14, twice)
  await expect(page.getByText('Linked guardians')).toBeVisible()
  // Exactly one path segment may follow `/students/`, so having landed on a guardian's page would
  // fail.
  await expect(page).toHaveURL(/\/students\/[^/]+$/)
})

test('what is changed in one tab shows in the other', async ({ openAs }) => {
  // The search leaves the one student in the list whose status is checked, so a status found in
  // the rows belongs to that student.
  const page = await openAs('vidya.hegde', '/students?q=NE-0321')
  const other = await page.context().newPage()
  await other.goto('/students?q=NE-0321')
  await expect(other.getByRole('row').getByText('Active')).toBeVisible()
  await page.getByRole('button', { name: 'Student actions' }).click()
  await page.getByRole('menuitem', { name: 'Suspend' }).click()
  // The other tab is neither reloaded nor clicked. It has to learn of the change by itself.
  await expect(other.getByRole('row').getByText('Suspended')).toBeVisible()
})

test('a user with read access gets a notice at the first click, and nothing is sent', async ({ openAs }) => {
  const page = await openAs('sunil.pillai', '/students')
  await expect(page.getByText('View only', { exact: true })).toBeVisible()
  const notice = page.getByText('View only — this role has Read access.')
  await page.getByRole('button', { name: 'Add Student' }).click()
  await expect(notice).toHaveCount(1)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // Wait until the notice is gone, because a second one would replace it.
  await expect(notice).toHaveCount(0)
  await page.getByRole('button', { name: 'Student actions' }).first().click()
  await page.getByRole('menuitem', { name: 'Hold' }).click()
  await expect(notice).toHaveCount(1)
})

test('a list that needs an institute offers the choice', async ({ openAs }) => {
  const page = await openAs('arjun.menon', '/students')
  await page.getByRole('main').getByRole('button', { name: 'Peepal Bank' }).click()
  await expect(page.getByRole('row').nth(1)).toContainText('PE-')
})
