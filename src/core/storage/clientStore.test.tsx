import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { type ClientDataStoreOptions, createClientDataStore } from './clientStore.ts'

const KEY = 'tavrin.admin.teachers.v2.list'
const createList = (storageKey: ClientDataStoreOptions<string[]>['storageKey'] = KEY) =>
  createClientDataStore<string[]>({ storageKey, eventName: 'test-list-changed', seed: () => ['seed'] })

afterEach(() => {
  vi.restoreAllMocks()
  localStorage.clear()
})

test('a damaged value is replaced by the seed on screen, and in storage only by the next write', async () => {
  localStorage.setItem(KEY, '{bad')
  const list = createList()
  function Page() {
    const names = list.useSnapshot()
    return (
      <button type="button" onClick={() => list.mutate((old) => [...old, 'new'])}>
        {names.join(', ')}
      </button>
    )
  }
  const screen = await render(<Page />)
  await expect.element(screen.getByRole('button')).toHaveTextContent('seed')
  const seed = list.load()
  window.dispatchEvent(new StorageEvent('storage', { key: 'test.other' }))
  expect(list.load()).toBe(seed)
  expect(localStorage.getItem(KEY)).toBe('{bad')

  await screen.getByRole('button').click()
  await expect.element(screen.getByRole('button')).toHaveTextContent('seed, new')

  // Another tab writes.
  localStorage.setItem(KEY, '["theirs"]')
  window.dispatchEvent(new StorageEvent('storage', { key: KEY }))
  await expect.element(screen.getByRole('button')).toHaveTextContent('theirs')
})

test('each tenant has its own value', () => {
  let tenant = 'a'
  const list = createList(() => `${KEY}.${tenant}`)
  list.set(['of a'])
  tenant = 'b'
  expect(list.load()).toEqual(['seed'])
  tenant = 'a'
  expect(list.load()).toEqual(['of a'])
})

test('a full storage keeps the stored value', () => {
  const list = createList()
  list.set(['stored'])
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(list.set(['lost'])).toEqual(['lost'])
  expect(list.load()).toEqual(['stored'])
})
