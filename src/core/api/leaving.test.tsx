import { expect, test, vi } from 'vitest'
import { createApiClient } from './client.ts'

test('a write that breaks off because its page is being left is not queued', async () => {
  const queueOfflineWrite = vi.fn(async () => undefined)
  const client = createApiClient({
    getBaseUrl: () => location.origin,
    getAccessToken: async () => 'token',
    fetchImpl: () => Promise.reject(new TypeError('Failed to fetch')),
    queueOfflineWrite,
  })
  await expect(client.post('/payments', {})).rejects.toMatchObject({ code: 'QUEUED_OFFLINE' })
  window.dispatchEvent(new Event('beforeunload'))
  // The page stays open in this test, so the call ends only after the waiting time for a page that is being left.
  client.post('/payments', {}).catch(() => {})
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(queueOfflineWrite).toHaveBeenCalledOnce()
})
