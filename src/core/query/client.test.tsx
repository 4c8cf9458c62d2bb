import { QueryClientProvider } from '@tanstack/react-query'
import { createStore, entries } from 'idb-keyval'
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { clearActiveInstituteId, writeActiveInstituteId } from '../institute/activeInstitute.ts'
import { emptyDatabasesOf } from '../storage/databases.ts'
import { createAdminQueryClient } from './client.ts'
import { adminQueryKeys } from './keys.ts'
import { PersistedQueryProvider } from './PersistedQueryProvider.tsx'
import { clearAdminQueryClient } from './sharedClient.ts'
import { useAdminPages } from './useAdminPages.ts'
import { useAdminQuery } from './useAdminQuery.ts'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const OTHER = '0b2d7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'

interface YearsProps {
  institute: string
  load: () => Promise<string>
  filter?: string
  enabled?: boolean
}

/** Shows the latest answer for an institute and filter. */
function Years({ institute, load, filter, enabled }: YearsProps) {
  const { data } = useAdminQuery({
    queryKey: adminQueryKeys.academicYears(institute, filter),
    queryFn: load,
    enabled,
  })
  return <p>{data ?? 'Loading academic years…'}</p>
}

const never = () => new Promise<string>(() => {})
const signIn = (userId: string) =>
  localStorage.setItem('tv_admin_session_v1', JSON.stringify({ userId, authSource: 'api' }))
const savedText = async () => JSON.stringify(await entries(createStore('tavrin-admin', 'query-cache')))

afterEach(async () => {
  localStorage.clear()
  await emptyDatabasesOf('user')
})

test('a query on screen loads again after the cache was emptied', async () => {
  writeActiveInstituteId(INSTITUTE)
  const client = createAdminQueryClient()
  const load = vi.fn(async () => `Answer ${load.mock.calls.length}`)
  await render(
    <QueryClientProvider client={client}>
      <Years institute={INSTITUTE} load={load} />
    </QueryClientProvider>,
  )
  await expect.element(page.getByText('Answer 1')).toBeVisible()
  clearAdminQueryClient()
  await expect.element(page.getByText('Answer 2')).toBeVisible()

  clearActiveInstituteId()
  clearAdminQueryClient()
  await expect.element(page.getByText('Loading academic years…')).toBeVisible()
  expect(load).toHaveBeenCalledTimes(2)
})

test.each([
  ['another filter', { institute: INSTITUTE, filter: 'active' }, 'Year of A'],
  ['another institute', { institute: OTHER }, 'Loading academic years…'],
  ['a query that is off', { institute: INSTITUTE, filter: 'active', enabled: false }, 'Loading academic years…'],
])('while %s loads, only rows of the same institute and list are shown', async (_, next, shown) => {
  const client = createAdminQueryClient()
  const screen = await render(
    <QueryClientProvider client={client}>
      <Years institute={INSTITUTE} load={async () => 'Year of A'} />
    </QueryClientProvider>,
  )
  await expect.element(page.getByText('Year of A')).toBeVisible()
  await screen.rerender(
    <QueryClientProvider client={client}>
      <Years {...next} load={never} />
    </QueryClientProvider>,
  )
  expect(document.body.textContent).toContain(shown)
})

test.each([
  ['loads again', 6, 1],
  ['needs no request', 4, 0],
])('a long list %s when it is opened again after %i minutes', async (_, minutes, requests) => {
  const client = createAdminQueryClient()
  const queryKey = adminQueryKeys.students(INSTITUTE, {}, 'infinite')
  const page = { items: ['Asha Rao'], nextCursor: null, hasMore: false }
  const updatedAt = Date.now() - minutes * 60_000
  client.setQueryData(queryKey, { pages: [page], pageParams: [null] }, { updatedAt })
  const readPage = vi.fn(async () => page)
  const Names = () => useAdminPages({ queryKey, readPage }).data?.pages.flatMap(({ items }) => items)
  await render(
    <QueryClientProvider client={client}>
      <Names />
    </QueryClientProvider>,
  )
  expect(document.body.textContent).toContain('Asha Rao')
  expect(readPage).toHaveBeenCalledTimes(requests)
})

test('saved rows show after a reload without network, and are gone for good after the sign-out', async () => {
  signIn('anna')
  function open(load: () => Promise<string>) {
    createAdminQueryClient()
    return render(
      <PersistedQueryProvider userId="anna">
        <Years institute={INSTITUTE} load={load} />
      </PersistedQueryProvider>,
    )
  }

  const first = await open(async () => 'Year of Anna')
  await expect.poll(savedText).toContain('Year of Anna')
  await first.unmount()

  const offline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const load = vi.fn(never)
  const second = await open(load)
  await expect.element(page.getByText('Year of Anna')).toBeVisible()
  expect(load).not.toHaveBeenCalled()
  offline.mockRestore()
  window.dispatchEvent(new Event('online'))
  await expect.poll(() => load).toHaveBeenCalledTimes(1)

  // A change of the cache just before the sign-out is saved up to a second later.
  localStorage.clear()
  clearAdminQueryClient()
  await emptyDatabasesOf('user')
  await new Promise((resolve) => setTimeout(resolve, 1500))
  await second.unmount()
  expect(await savedText()).toBe('[]')
})
