import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { startStandin } from '../../../standin/testing.ts'
import { purgeSignedInData } from '../../core/auth/signOut.ts'
import { writeActiveInstituteId } from '../../core/institute/activeInstitute.ts'
import { InstituteContextProvider } from '../../core/institute/InstituteContext.tsx'
import { adminQueryClient, createAdminQueryClient } from '../../core/query/client.ts'
import { readChangedAgain } from '../../core/query/invalidate.ts'
import { useSetupChecklist } from '../../data/dashboards/setupChecklist.ts'
import { SetupChecklistProvider } from './SetupChecklistProvider.tsx'
import { getSetupGateState, isPathAllowedBySetupGate } from './setupGate.ts'

const { as, dev, fetch } = startStandin()
const requests: string[] = []

beforeEach(() => {
  // Fake only `Date`, because requests need real timers.
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.stubGlobal('fetch', (input: string, init?: RequestInit) => {
    requests.push(input)
    return fetch(new Request(input, init))
  })
})

afterEach(async () => {
  await purgeSignedInData()
  await dev('DELETE', '/faults')
  vi.useRealTimers()
  vi.unstubAllGlobals()
  localStorage.clear()
  requests.length = 0
})

function Progress() {
  const { state, reload } = useSetupChecklist()
  return (
    <button type="button" onClick={() => void reload()}>
      {state.coreComplete ? 'complete' : state.status} {state.coreDone}/{state.coreTotal}
    </button>
  )
}

async function openAs(account: string) {
  const user = await as(account)
  const session = { access_token: user.token, refresh_token: 'unused' }
  localStorage.setItem('tavrin.admin.supabase.auth.v1', JSON.stringify(session))
  const institute_id: string = (await user.get('/me')).data.institutes[0].instituteId
  writeActiveInstituteId(institute_id)
  const show = () =>
    render(
      <QueryClientProvider client={createAdminQueryClient()}>
        <InstituteContextProvider>
          <SetupChecklistProvider>
            <Progress />
          </SetupChecklistProvider>
        </InstituteContextProvider>
      </QueryClientProvider>,
    )
  return { institute_id, show, create: (path: string, fields: object) => user.post(path, { institute_id, ...fields }) }
}

const progress = page.getByRole('button')
const isOpen = (path: string) => isPathAllowedBySetupGate(path, getSetupGateState())

test('a new school sees its progress, and a new count replaces the older one', async () => {
  const { institute_id, show, create } = await openAs('rohan.kulkarni@littlemango.example')
  await show()
  await expect.element(progress).toHaveTextContent('ready 0/7')
  await expect.poll(() => ['/academic-management', '/classes'].map(isOpen)).toEqual([true, false])

  const year = await create('/academic-years', { name: '2026-2027', starts_on: '2026-06-01', ends_on: '2027-04-30' })
  vi.setSystemTime(Date.now() + 100_000)
  await progress.click()
  await expect.element(progress).toHaveTextContent('ready 1/7')
  await expect.poll(() => isOpen('/classes')).toBe(true)

  // Records created on other pages count without opening the checklist.
  const level = { name: 'Class 1', code: 'CLASS-1', sort_order: 1, status: 'active' }
  await create('/classes', { ...level, academic_year_id: year.data.id })
  void readChangedAgain(adminQueryClient(), { instituteId: institute_id, changes: ['classes'] })
  await expect.element(progress).toHaveTextContent('ready 2/7')
})

test('a complete school is confirmed without reading its people, and stays open when the service fails', async () => {
  const { show } = await openAs('vidya.hegde')
  const first = await show()
  await expect.element(progress).toHaveTextContent('complete')
  expect(requests.filter((request) => /(students|teachers|parents)\?(?!.*limit=1$)/.test(request))).toEqual([])

  await first.unmount()
  await dev('POST', '/faults', { path: '/api/v1/', status: 500, times: 100 })
  await show()
  await progress.click()
  await expect.poll(() => requests.some((request) => request.includes('/parents?'))).toBe(true)
  await expect.element(progress).toHaveTextContent('complete')
  expect(isOpen('/fees')).toBe(true)
})

test('a failed count closes no pages', async () => {
  const { show } = await openAs('rohan.kulkarni@littlemango.example')
  await dev('POST', '/faults', { path: '/api/v1/subjects', status: 500, times: 100 })
  await show()
  await expect.element(progress).toHaveTextContent('error')
  expect(isOpen('/fees')).toBe(true)
})
