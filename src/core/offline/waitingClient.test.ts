import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApiClient } from '../api/client.ts'
import { FakeStorage } from '../testing/fakeStorage.ts'
import { discardOfflineWrite, enqueueOfflineWrite } from './queue.ts'
import { showWaitingChanges } from './waitingClient.ts'

const ID = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'
const STUDENT = `/api/v1/students/${ID}`
const device = { onLine: true }

beforeEach(() => {
  vi.stubGlobal('localStorage', new FakeStorage())
  vi.stubGlobal('navigator', device)
})
// The next test file must not share the modules loaded here.
afterAll(() => void vi.resetModules())
afterEach(() => vi.unstubAllGlobals())

const client = showWaitingChanges(
  createApiClient({
    getBaseUrl: () => 'https://service.example',
    getAccessToken: async () => 'token',
    fetchImpl: async (url) => {
      if (!device.onLine) throw new TypeError('Failed to fetch')
      return Response.json({ data: String(url).endsWith(STUDENT) ? { id: ID, house: 'Banyan' } : [] })
    },
  }),
)
/** Returns the student's house. Sends the same requests as a screen: first for the student, then for other data. */
async function house() {
  const student = await client.get<{ house: string }>(STUDENT)
  await client.get('/api/v1/classes')
  return student.house
}

test('without network a record shows its waiting change until that is discarded', async () => {
  expect(await house()).toBe('Banyan')
  device.onLine = false
  await expect(house()).rejects.toThrow('Network request failed')

  const { id } = enqueueOfflineWrite({
    op: 'update',
    module: 'Students',
    label: '',
    payload: { kind: 'admin-api', method: 'PATCH', path: STUDENT, body: { house: 'Later' } },
  })
  expect(await house()).toBe('Later')
  discardOfflineWrite(id)
  expect(await house()).toBe('Banyan')
})
