import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeActiveInstituteId } from '../institute/activeInstitute.ts'
import { InstituteContextProvider } from '../institute/InstituteContext.tsx'
import { createAdminQueryClient } from '../query/client.ts'
import { adminQueryKeys } from '../query/keys.ts'
import { useAdminPages } from '../query/useAdminPages.ts'
import { useAdminQuery } from '../query/useAdminQuery.ts'
import { ActiveInstituteRefetcher } from './ActiveInstituteRefetcher.tsx'
import { getDataRefreshGeneration, requestDataRefresh } from './dataRefresh.ts'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const readExams = vi.fn(async () => 'exams')
const readPage = vi.fn(async () => ({ items: [], nextCursor: null, hasMore: false }))

function Screen() {
  useAdminQuery({ queryKey: adminQueryKeys.exams(INSTITUTE), queryFn: readExams })
  useAdminPages({ queryKey: adminQueryKeys.students(INSTITUTE, {}, 'infinite'), readPage })
  return null
}

beforeEach(async () => {
  // Fake only `Date`, because the refresh uses real timers.
  vi.useFakeTimers({ toFake: ['Date'] })
  writeActiveInstituteId(INSTITUTE)
  await render(
    <QueryClientProvider client={createAdminQueryClient()}>
      <InstituteContextProvider>
        <ActiveInstituteRefetcher />
        <Screen />
      </InstituteContextProvider>
    </QueryClientProvider>,
  )
  await expect.poll(() => readExams).toHaveBeenCalledTimes(1)
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  readExams.mockClear()
  readPage.mockClear()
  localStorage.clear()
})

test('two requests in a row make one refresh, which leaves out long lists', async () => {
  const before = getDataRefreshGeneration()
  await Promise.all([requestDataRefresh(), requestDataRefresh()])
  expect(getDataRefreshGeneration()).toBe(before + 1)
  expect(readExams).toHaveBeenCalledTimes(2)
  expect(readPage).toHaveBeenCalledTimes(1)
})

test('a refresh without network is made up for at the next change while online', async () => {
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const refresh = requestDataRefresh()
  expect(readExams).toHaveBeenCalledTimes(1)
  online.mockReturnValue(true)
  await refresh
  await expect.poll(() => readExams).toHaveBeenCalledTimes(2)
})

test('coming back refreshes, but not again within 45 seconds', async () => {
  const comeBack = () => window.dispatchEvent(new Event('focus'))
  comeBack()
  await expect.poll(() => readExams).toHaveBeenCalledTimes(2)
  vi.setSystemTime(Date.now() + 10_000)
  comeBack()
  expect(readExams).toHaveBeenCalledTimes(2)
  vi.setSystemTime(Date.now() + 36_000)
  comeBack()
  await expect.poll(() => readExams).toHaveBeenCalledTimes(3)
})

test('what was read while the clock was ahead is read again once the clock is right, long lists too', async () => {
  const comeBack = () => window.dispatchEvent(new Event('focus'))
  comeBack()
  await expect.poll(() => readExams).toHaveBeenCalledTimes(2)
  vi.setSystemTime(Date.now() - 86_400_000)
  comeBack()
  await expect.poll(() => readPage).toHaveBeenCalledTimes(2)
  expect(readExams.mock.calls.length).toBeGreaterThan(2)
})
