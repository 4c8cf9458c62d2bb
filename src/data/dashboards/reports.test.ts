/*
 * Tests loading the reports page's data when the job list fails, and the first bytes of a
 * downloaded report.
 */
import { expect, test } from 'vitest'
import { openSchool } from '../testing.ts'
import { downloadReportJob } from './reportJobs.ts'
import { loadReportsCatalog } from './reports.ts'

test('reports stay in reach when their jobs cannot be read', async () => {
  const school = await openSchool()
  // Only the next request for jobs fails, so the first load shows the error and the second one
  // recovers.
  await school.failNext('/reports/jobs', 500, 'Database down')
  const without = await loadReportsCatalog(school.instituteId)
  // The load as a whole still counts as ready; the failure shows only in its own message.
  expect(without).toMatchObject({ status: 'ready', jobs: [], jobsErrorMessage: 'Database down' })
  const { items, jobs, jobsErrorMessage } = await loadReportsCatalog(school.instituteId)
  expect([jobs.map(({ status }) => status), jobsErrorMessage]).toEqual([['failed', 'ready'], null])
  expect(items.filter(({ generationSupported }) => !generationSupported)).toMatchObject([{ id: 'audit' }])
})

test('a downloaded report begins with the mark that spreadsheets need for Hindi names', async () => {
  const school = await openSchool()
  const { jobs } = await loadReportsCatalog(school.instituteId)
  const { blob } = await downloadReportJob(jobs.find(({ status }) => status === 'ready')!.id)
  // These three bytes are the UTF-8 byte order mark.
  expect([...new Uint8Array(await blob.slice(0, 3).arrayBuffer())]).toEqual([0xef, 0xbb, 0xbf])
})
