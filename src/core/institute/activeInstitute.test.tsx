import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { createAdminQueryClient } from '../query/client.ts'
import { adminQueryKeys } from '../query/keys.ts'
import { invalidateAdminCache } from '../query/memoryCache.ts'
import { useAdminQuery } from '../query/useAdminQuery.ts'
import { readActiveInstituteId, resolveActiveInstitute, writeActiveInstituteId } from './activeInstitute.ts'
import { InstituteContextProvider, useInstituteContext } from './InstituteContext.tsx'

const A = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const B = '0b2d7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const active = (...ids: string[]) => ids.map((instituteId) => ({ instituteId, status: 'active', roles: [] }))
const institute = (id: string, status = 'active') => ({ id, name: id === A ? 'Ashoka' : 'Banyan', code: 'X', status })

const service = { institutes: active(A, B), records: [institute(A), institute(B)], isDown: false, asked: [''] }

async function answer(input: string | URL | Request) {
  const { pathname } = new URL(input instanceof Request ? input.url : input, location.origin)
  service.asked.push(pathname)
  if (service.isDown) throw new TypeError('Failed to fetch')
  if (pathname.endsWith('/me')) {
    return Response.json({ data: { platformOperator: { active: false }, institutes: service.institutes } })
  }
  if (pathname.endsWith('/institutes')) return Response.json({ data: service.records })
  const record = service.records.find(({ id }) => pathname.endsWith(id))
  return Response.json({ data: record }, { status: record ? 200 : 404 })
}

beforeEach(() => {
  Object.assign(service, { institutes: active(A, B), records: [institute(A), institute(B)], isDown: false, asked: [] })
  vi.stubGlobal('fetch', answer)
  const session = { access_token: 'token', refresh_token: 'refresh', expires_at: Date.now() / 1000 + 3600 }
  localStorage.setItem('tavrin.admin.supabase.auth.v1', JSON.stringify(session))
})

afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
  invalidateAdminCache('admin:')
})

test.each([
  ['no membership', [], A, null, 'none', null],
  ['an allowed choice', active(A, B), B, B, 'stored', B],
  ['a lost choice, one left', active(A), B, A, 'single', A],
  ['a lost choice, several left', active(A, B), '1c3d7a52-5a3e-4d0b-8a11-2b7c6d5e4f30', null, 'cleared_invalid', null],
  ['no choice, one institute', active(A), null, A, 'single', A],
  ['no choice, several institutes', active(A, B), null, null, 'needs_selection', null],
])('with %s', (_, memberships, stored, instituteId, reason, storedAfter) => {
  writeActiveInstituteId(stored)
  expect(resolveActiveInstitute(memberships)).toEqual({ instituteId, reason })
  expect(readActiveInstituteId()).toBe(storedAfter)
})

function Desk() {
  const { status, activeInstitute, activeInstituteId, selectInstitute } = useInstituteContext()
  const { data } = useAdminQuery({
    queryKey: adminQueryKeys.students(activeInstituteId),
    queryFn: async () => (activeInstituteId === A ? 'Pupils of Ashoka' : new Promise<string>(() => {})),
    enabled: activeInstituteId !== null,
  })
  return (
    <main>
      <h1>{`${status} ${activeInstitute?.name ?? ''}`}</h1>
      <p>{data ?? 'Loading students…'}</p>
      <button type="button" onClick={() => void selectInstitute(B)}>
        Go to Banyan
      </button>
    </main>
  )
}

function openDesk() {
  const client = createAdminQueryClient()
  const screen = (
    <QueryClientProvider client={client}>
      <InstituteContextProvider>
        <Desk />
      </InstituteContextProvider>
    </QueryClientProvider>
  )
  return render(screen).then(() => client)
}

test('switching the institute never shows rows of the one that was left', async () => {
  writeActiveInstituteId(A)
  const client = await openDesk()
  await expect.element(page.getByText('ready Ashoka')).toBeVisible()
  await expect.element(page.getByText('Pupils of Ashoka')).toBeVisible()

  const mixed: string[] = []
  const watcher = new MutationObserver(() => {
    const text = document.body.textContent ?? ''
    if (text.includes('ready Banyan') && text.includes('Pupils of Ashoka')) mixed.push(text)
  })
  watcher.observe(document.body, { subtree: true, childList: true, characterData: true })
  await page.getByRole('button', { name: 'Go to Banyan' }).click()
  await expect.element(page.getByText('ready Banyan')).toBeVisible()
  await expect.element(page.getByText('Loading students…')).toBeVisible()
  watcher.disconnect()
  expect(mixed).toEqual([])
  expect(client.getQueryData(adminQueryKeys.students(A))).toBeUndefined()
  expect(readActiveInstituteId()).toBe(B)
})

test('a user whose only institute is archived has none, and it is not loaded in a loop', async () => {
  Object.assign(service, { institutes: active(A), records: [institute(A, 'archived')] })
  await openDesk()
  await expect.element(page.getByText('empty')).toBeVisible()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(service.asked.filter((path) => path.endsWith('/institutes'))).toHaveLength(1)
})

test('without the service, the stored institute stays active', async () => {
  service.isDown = true
  writeActiveInstituteId(A)
  await openDesk()
  await expect.element(page.getByText('Pupils of Ashoka')).toBeVisible()
  await expect.poll(() => service.asked.length).toBeGreaterThan(1)
  await expect.element(page.getByRole('heading', { name: 'ready' })).toBeVisible()

  service.isDown = false
  window.dispatchEvent(new Event('online'))
  await expect.element(page.getByRole('heading', { name: 'ready Ashoka' })).toBeVisible()
})
