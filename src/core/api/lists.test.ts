import { afterEach, expect, test, vi } from 'vitest'
import { type ApiClient, createApiClient } from './client.ts'
import { isUuid } from './ids.ts'
import { fetchAllCursorPages, withQuery, withRateLimitRetry } from './lists.ts'
import { patientApiClient } from './unqueued.ts'

afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ['  9F1C7A52-5A3E-4D0B-8A11-2B7C6D5E4F30 ', true],
  ['00000000-0000-0000-0000-000000000000', false],
  ['9f1c7a52-5a3e-7d0b-8a11-2b7c6d5e4f30', false],
  [42, false],
])('%s is an id: %s', (value, expected) => {
  expect(isUuid(value)).toBe(expected)
})

test('a query keeps "false" and leaves out what has no value', () => {
  expect(withQuery('/diary', { a: 'x y', submitted: false, q: '', b: null, c: undefined })).toBe(
    '/diary?a=x+y&submitted=false',
  )
})

function pagedService(answer: (cursor: string | null) => unknown) {
  const asked: (string | null)[] = []
  const client = createApiClient({
    getBaseUrl: () => 'https://service.example',
    getAccessToken: () => Promise.resolve('token'),
    fetchImpl: (input) => {
      const cursor = new URL(input instanceof Request ? input.url : input).searchParams.get('cursor')
      asked.push(cursor)
      return Promise.resolve(Response.json(answer(cursor)))
    },
  })
  return { asked, read: () => fetchAllCursorPages(client, (cursor) => withQuery('/students', { cursor })) }
}

test('a list is read to its last page', async () => {
  const { asked, read } = pagedService((cursor) =>
    cursor ? { data: [3], next_cursor: '  ', has_more: true } : { data: [1, 2], next_cursor: 'p2', has_more: true },
  )
  expect(await read()).toEqual([1, 2, 3])
  expect(asked).toEqual([null, 'p2'])
})

test('a list without end is given up', async () => {
  const { asked, read } = pagedService(() => ({ data: [1], next_cursor: 'again', has_more: true }))
  await expect(read()).rejects.toThrow('List pagination exceeded safety page limit')
  expect(asked).toHaveLength(501)
})

test.each(['get', 'post', 'patch', 'put', 'delete'] as const)(
  'an import repeats a %s that came too fast',
  async (method) => {
    vi.useFakeTimers()
    const answer = vi.fn().mockRejectedValueOnce({ status: 429 }).mockResolvedValue('done')
    const result = patientApiClient({ [method]: answer } as unknown as ApiClient)[method]('/api/v1/students')
    await vi.runAllTimersAsync()
    expect(await result).toBe('done')
  },
)

test.each([
  ['two refusals, then an answer', 2, { status: 429 }, 'rows', 2100],
  ['three refusals', 3, { code: 'RATE_LIMITED' }, 'refused', 2100],
  ['another failure', 1, { status: 500 }, 'refused', 0],
])('asked for patience: %s', async (_, failures, failure, outcome, waited) => {
  vi.useFakeTimers()
  const start = Date.now()
  let calls = 0
  const result = withRateLimitRetry(() =>
    ++calls <= failures ? Promise.reject(Object.assign(new Error('no'), failure)) : Promise.resolve('rows'),
  ).catch(() => 'refused')
  await vi.runAllTimersAsync()
  expect(await result).toBe(outcome)
  expect(Date.now() - start).toBe(waited)
})
