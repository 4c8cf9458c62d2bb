import { afterEach, expect, test, vi } from 'vitest'
import { createSavedQueries } from './savedQueries.ts'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a database that never answers does not keep the screens from loading', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('indexedDB', { open: () => ({}) })
  const restored = createSavedQueries('asha', { isOpen: () => true, maxAge: 1000 }).restoreClient()
  await vi.advanceTimersByTimeAsync(4000)
  expect(await restored).toBeUndefined()
})
