import { QueryClientProvider } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { createAdminQueryClient } from '../core/query/client.ts'
import { adminQueryKeys } from '../core/query/keys.ts'
import { type DataColumn, DataTable } from '../shell/kit/lists/DataTable.tsx'
import { PersonName } from './PersonName.tsx'

const PHOTO = 'data:image/svg+xml,<svg xmlns=%22http://www.w3.org/2000/svg%22 width=%2290%22 height=%2290%22/>'
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()

const fetchLink = vi.fn(async () =>
  Response.json({ data: { photoSignedUrl: `${PHOTO}#new`, photoExpiresAt: inMinutes(60) } }),
)

beforeEach(() => {
  localStorage.setItem('tavrin.admin.supabase.auth.v1', '{"access_token":"token","refresh_token":"unused"}')
  vi.stubGlobal('fetch', fetchLink)
  fetchLink.mockClear()
})
afterEach(() => {
  vi.useRealTimers()
  localStorage.clear()
  vi.unstubAllGlobals()
})

interface Person {
  personId: string
  name: string
  photoAssetPath: string | null
  subtitle?: string
}

const asha: Person = { personId: 'asha', name: 'asha  rao sen', photoAssetPath: 'photos/asha' }
const ravi: Person = { personId: 'ravi', name: 'Ravi Das', photoAssetPath: null }
const columns: DataColumn<Person & { id: string }>[] = [
  { head: 'Person', cell: (person) => <PersonName {...person} /> },
]

async function showCard(first: Person, cachedUntil?: string) {
  await page.viewport(390, 844)
  const client = createAdminQueryClient()
  if (cachedUntil) {
    const link = { photoSignedUrl: `${PHOTO}#cached`, photoExpiresAt: cachedUntil }
    const updatedAt = Date.parse(cachedUntil) - 3_600_000
    client.setQueryData(adminQueryKeys.photosSignedUrl('student', 'asha'), link, { updatedAt })
  }
  const onOpen = vi.fn()
  const card = (person: Person) => (
    <QueryClientProvider client={client}>
      <DataTable
        label="People"
        // Every person gets the same row id: a reused row must not keep the previous person's photo.
        rows={[{ id: 'place', ...person }]}
        columns={columns}
        onOpen={onOpen}
        actions={() => <button type="button">Menu</button>}
      />
    </QueryClientProvider>
  )
  const screen = await render(card(first))
  return { onOpen, change: (person: Person) => screen.rerender(card(person)) }
}

const photoSource = () => document.querySelector('.tv-person-avatar img')?.getAttribute('src')

test('a photo opens in full size without opening the person', async () => {
  const { onOpen } = await showCard(asha)
  const photo = page.getByRole('button', { name: 'View photo of asha rao sen' })
  const viewer = page.getByRole('dialog', { name: 'asha rao sen' })

  await photo.click()
  await viewer.getByRole('img').click()
  await expect.element(viewer).toBeVisible()
  await viewer.click({ position: { x: 5, y: 5 } })
  await expect.element(viewer).not.toBeInTheDocument()

  ;(photo.element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(viewer).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(viewer).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Menu' }).click()
  expect(onOpen).not.toHaveBeenCalled()

  ;(page.getByRole('link').element() as HTMLElement).focus()
  await userEvent.keyboard(' ')
  expect(onOpen).toHaveBeenCalledOnce()
})

test("no person is shown with another person's photo", async () => {
  const { change } = await showCard(asha)
  await expect.poll(photoSource).toBe(`${PHOTO}#new`)
  await change(ravi)
  await expect.element(page.getByText('RD')).toBeVisible()
  expect(photoSource()).toBeUndefined()
  expect(fetchLink).toHaveBeenCalledOnce()
})

test('a visible photo stays after its link has expired', async () => {
  const { change } = await showCard(asha, inMinutes(40))
  await expect.poll(photoSource).toBe(`${PHOTO}#cached`)
  vi.useFakeTimers({ now: Date.now() + 3_600_000, toFake: ['Date'] })
  await change({ ...asha, subtitle: 'Class 10-A' })
  expect(photoSource()).toBe(`${PHOTO}#cached`)
})

test.each([
  ['an ended link is fetched anew', -60, '#new', 1],
  ['a usable link needs no request', 40, '#cached', 0],
])('%s', async (_, minutes, link, requests) => {
  await showCard(asha, inMinutes(minutes))
  await expect.poll(photoSource).toBe(PHOTO + link)
  expect(fetchLink).toHaveBeenCalledTimes(requests)
})
