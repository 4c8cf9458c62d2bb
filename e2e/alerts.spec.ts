/*
 * Checks school alerts from both sides: alerts that a person sends by hand, and alerts that a rule
 * raises. The first test records the body of each broadcast request and compares the record with
 * what was done on screen, including double clicks and a loss of network. The second test takes
 * one rule through its life, from creation and evaluation to pausing and deletion, and handles the
 * alert that it raised on the way.
 */
import { expect } from '@playwright/test'
import { choose, expectAccessible, test } from './support.ts'

test('a principal alerts the school from a phone, and nobody gets it twice', async ({ openAs }) => {
  const [hail, call] = ['Hail at noon', 'Call the office']
  const page = await openAs('vidya.hegde', '/alerts')
  await page.setViewportSize({ width: 390, height: 844 })
  // Filled by the listener below for the whole test, so its length tells how many broadcasts the
  // page has requested up to any point.
  const sent: object[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/school-alerts/broadcast')) sent.push(request.postDataJSON())
  })
  const dialog = page.getByRole('dialog')
  const send = dialog.getByRole('button', { name: 'Send alert' })

  await page.getByRole('button', { name: /^Weather advisory/ }).click()
  await expect(dialog.getByText('Sending to Parents & students · whole institute.')).toBeInViewport()
  await expectAccessible(page)
  // Nothing is clicked first, so this works only if the dialog has put the focus into the text
  // field itself. The spaces around the text must be gone in the request.
  await page.keyboard.type(` ${hail} `)
  await page.keyboard.press('Enter')
  // Enter in the field must not send an alert to a whole school.
  expect(sent).toEqual([])
  await send.dblclick()
  await expect(page.getByText(/^Alert sent · [\d,]{3,} recipients$/)).toBeVisible()
  const row = page.getByRole('list', { name: 'Recent broadcasts' }).getByRole('listitem').filter({ hasText: hail })
  // At least three digits or commas, so "100" and "1,240" pass but "0" does not.
  await expect(row).toContainText(/[\d,]{3,} recipients · Weather/)
  // One entry after a double click. The title also serves as summary and detail, because nothing
  // else was typed.
  expect(sent).toEqual([
    {
      institute_id: expect.any(String),
      title: hail,
      summary: hail,
      detail: hail,
      severity: 'mandatory',
      category: 'weather',
      source_label: 'Weather',
      audience: 'parents_and_students',
    },
  ])

  await page.getByRole('button', { name: /^General alert/ }).click()
  await dialog.getByLabel('Title').fill(call)
  await dialog.getByRole('tab', { name: 'One student' }).click()
  // Without a student this click is refused and adds nothing to the record.
  await send.click()
  await expect(dialog.getByText('Choose the student')).toBeVisible()
  await dialog.getByRole('combobox', { name: /^Student/ }).fill('a')
  await page.getByRole('option').first().click()
  await expect(dialog.getByText('Sending to Parents & students · one student + linked parents.')).toBeVisible()
  // The alert is confirmed without network and appears in the list once the connection is back.
  // The record then holds two entries: the hail alert and a single request for this one, despite
  // the double click.
  await page.context().setOffline(true)
  await send.dblclick()
  await expect(page.getByText(/^Saved offline/)).toBeVisible()
  await expect(dialog).toHaveCount(0)
  await page.context().setOffline(false)
  await expect(page.getByRole('listitem').filter({ hasText: call })).toBeVisible()
  expect(sent).toHaveLength(2)
  expect(sent[1]).toHaveProperty('student_id')
})

test('a rule raises an alert, which stays until somebody has handled it', async ({ openAs }) => {
  const name = 'Storm watch'
  const page = await openAs('vidya.hegde', '/alerts')
  const dialog = page.getByRole('dialog')
  // The rule and the alert that it raises carry the same name, so each is looked up in its own
  // list.
  const rule = page.getByRole('list', { name: 'Alert rules' }).getByRole('listitem').filter({ hasText: name })
  const fire = page.getByRole('list', { name: 'Active alert fires' }).getByRole('listitem').filter({ hasText: name })

  await page.getByRole('button', { name: 'New rule' }).click()
  await dialog.getByLabel('Rule name').fill(name)
  await choose(dialog, 'Trigger', /^Emergency/)
  await dialog.getByRole('button', { name: 'Create rule' }).dblclick()
  await expect(rule).toContainText('emergency · evaluated')
  await expect(rule).toHaveCount(1)

  await page.getByRole('button', { name: 'Run evaluation' }).click()
  await expect(page.getByText(/^\d+ active alert fire\(s\)$/)).toBeVisible()
  await expect(page.getByText(/fired — review on Alerts$/)).toBeVisible()
  await expectAccessible(page)
  await fire.getByRole('button', { name: 'Mark handled' }).click()
  await expect(fire).toHaveCount(0)

  // Listen before the click, or the request could be over already. Its body must hold the changed
  // field and nothing else.
  const changed = page.waitForRequest((request) => request.method() === 'PATCH')
  await rule.getByRole('button', { name: 'Pause' }).click()
  expect((await changed).postDataJSON()).toEqual({ active: false })
  await expect(rule).toContainText('Paused')
  await rule.getByRole('button', { name: `Delete ${name}` }).click()
  await expect(rule).toHaveCount(0)
})
