import { expect } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('a principal alerts the school from a phone, and nobody gets it twice', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/alerts')
  await page.setViewportSize({ width: 390, height: 844 })
  const sent: object[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/school-alerts/broadcast')) sent.push(request.postDataJSON())
  })
  const dialog = page.getByRole('dialog')
  const send = dialog.getByRole('button', { name: 'Send alert' })

  await page.getByRole('button', { name: /^Weather advisory/ }).click()
  await expect(dialog.getByText('Sending to Parents & students · whole institute.')).toBeInViewport()
  await expectAccessible(page)
  await page.keyboard.type(' Hail at noon ')
  await page.keyboard.press('Enter')
  expect(sent).toEqual([])
  await send.dblclick()
  await expect(page.getByText(/^Alert sent · \d{3,} recipients$/)).toBeVisible()
  const row = page.getByRole('list', { name: 'Recent broadcasts' }).getByRole('listitem').filter({ hasText: 'Hail at' })
  await expect(row).toContainText(/\d{3,} recipients · Weather/)
  expect(sent).toEqual([
    {
      institute_id: expect.any(String),
      title: 'Hail at noon',
      summary: 'Hail at noon',
      detail: 'Hail at noon',
      severity: 'mandatory',
      category: 'weather',
      source_label: 'Weather',
      audience: 'parents_and_students',
    },
  ])

  await page.getByRole('button', { name: /^General alert/ }).click()
  await dialog.getByLabel('Title').fill('Call the office')
  await dialog.getByRole('tab', { name: 'One student' }).click()
  await send.click()
  await expect(dialog.getByText('Choose the student')).toBeVisible()
  await dialog.getByRole('combobox', { name: /^Student/ }).fill('a')
  await page.getByRole('option').first().click()
  await expect(dialog.getByText('Sending to Parents & students · one student + linked parents.')).toBeVisible()
  await page.context().setOffline(true)
  await send.dblclick()
  await expect(page.getByText(/^Saved offline/)).toBeVisible()
  await expect(dialog).toHaveCount(0)
  await page.context().setOffline(false)
  await expect(page.getByRole('listitem').filter({ hasText: 'Call the office' })).toBeVisible()
  expect(sent).toHaveLength(2)
  expect(sent[1]).toHaveProperty('student_id')
})
