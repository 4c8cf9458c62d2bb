/*
 * Follows a report from the date range through the running job to the downloaded file, and then
 * opens the rating details of teachers by keyboard. The export test records the job requests that
 * the page sends, and rewrites answers of the service to hold a job in the running state and later
 * to reduce the user's rights.
 */
import { readFile } from 'node:fs/promises'
import { expect, type Route } from '@playwright/test'
import { expectAccessible, test } from './support.ts'

test('the office exports a report and downloads it', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/reports')
  const report = (name: string) => page.getByRole('listitem').filter({ hasText: name })
  const exportOf = (name: string) => report(name).getByRole('button', { name: 'Export CSV' })
  await expect(report('Audit log')).toContainText('generator unavailable')
  await expect(exportOf('Audit log')).toBeDisabled()
  await expectAccessible(page)

  // Collects the body of each job request. An empty list proves that a rejected date range was
  // stopped in the page and never reached the service.
  const jobs: unknown[] = []
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/reports/jobs')) jobs.push(request.postDataJSON())
  })
  // Dates are typed with the day first: 10/3/2025 is sent as 2025-03-10. The range therefore
  // starts on 10 March and ends on 1 March, which is refused.
  await page.getByLabel('From').fill('10/3/2025')
  await page.getByLabel('To', { exact: true }).fill('1/3/2025')
  await exportOf('Leave requests').click()
  await expect(page.getByText('From date must be on or before To date.')).toBeVisible()
  expect(jobs).toEqual([])

  // An incomplete date is an error. The export must not use the previous date.
  await page.getByLabel('To', { exact: true }).fill('31/3')
  await exportOf('Leave requests').click()
  await expect(page.getByLabel('To', { exact: true })).toHaveAttribute('aria-invalid', 'true')
  expect(jobs).toEqual([])

  await page.getByLabel('To', { exact: true }).fill('31/3/2025')
  // Fetches the real answer and changes only the status of the jobs, so the job cannot finish
  // before the checks of the busy state. The pattern needs something after `jobs`, so the POST
  // that creates the job is not touched.
  const keepRunning = async (route: Route) => {
    const response = await route.fetch()
    const { data } = await response.json()
    await route.fulfill({ response, json: { data: data.map((job: object) => ({ ...job, status: 'running' })) } })
  }
  await page.route('**/reports/jobs?*', keepRunning)
  await exportOf('Leave requests').click()
  await expect(page.getByText('Queued · Leave requests')).toBeVisible()
  expect(jobs).toMatchObject([{ from_date: '2025-03-10', to_date: '2025-03-31', academic_year_id: null }])
  await expect(report('Leave requests')).toContainText('Processing…')
  await expect(exportOf('Leave requests')).toBeDisabled()
  // With the handler gone the page sees the real status again, and the download button can appear.
  await page.unroute('**/reports/jobs?*', keepRunning)

  const download = page.waitForEvent('download')
  await report('Leave requests').getByRole('button', { name: 'Download' }).click()
  const file = await download
  expect(file.suggestedFilename()).toMatch(/^leave-\d{4}-\d\d-\d\d\.csv$/)
  expect(await readFile(await file.path(), 'utf8')).toContain('Name,Kind,Leave,From,To')
  await expect(exportOf('Leave requests')).toBeEnabled()

  // Users with read access can download reports that others have exported.
  await page.route('**/me/access/permissions?*', async (route) => {
    const { data } = await (await route.fetch()).json()
    const permissions = { ...data.permissions, '/reports': 'read' }
    await route.fulfill({ json: { data: { ...data, instituteWide: false, permissions } } })
  })
  await page.reload()
  // The download button shows that the list has loaded. Only then does the missing export button
  // mean something.
  await expect(report('Leave requests').getByRole('button', { name: 'Download' })).toBeVisible()
  await expect(exportOf('Leave requests')).toHaveCount(0)
})

test('the principal looks behind the rating of a teacher, with the keyboard alone', async ({ openAs }) => {
  const page = await openAs('vidya.hegde', '/teacher-performance')
  const rows = page.getByRole('region', { name: 'Teachers' }).getByRole('row')
  await rows.nth(1).focus()
  await page.keyboard.press('Enter')
  // The details open as a row of their own below the teacher. That makes row 3 the next teacher,
  // and opening it closes the first details, so one match remains.
  await expect(rows.nth(2)).toContainText(/Staff attendance\d+%Marks published\d+/)
  await expectAccessible(page)
  await rows.nth(3).focus()
  await page.keyboard.press('Enter')
  await expect(page.getByText('Marks published')).toHaveCount(1)
  await page.keyboard.press('Enter')
  await expect(page.getByText('Marks published')).toHaveCount(0)
})
