import { QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { createAdminQueryClient } from './client.ts'
import { readAgainWhenOpened, refreshChanged } from './invalidate.ts'
import { adminQueryKeys } from './keys.ts'
import { adminCacheKey, cachedAdminFetch } from './memoryCache.ts'

const INSTITUTE = '9f1c7a52-5a3e-4d0b-8a11-2b7c6d5e4f30'

test('a change that is made while its list loads for the first time shows in it', async () => {
  const client = createAdminQueryClient()
  const rows = ['Open day']
  const list = new QueryObserver(client, {
    queryKey: adminQueryKeys.announcements(INSTITUTE),
    queryFn: async () => {
      const answer = [...rows]
      await new Promise((resolve) => setTimeout(resolve, 20))
      return answer
    },
  })
  const stop = list.subscribe(() => {})
  rows.push('Sports day')
  await refreshChanged(client, { instituteId: INSTITUTE, changes: ['announcements'] })
  expect(list.getCurrentResult().data).toEqual(['Open day', 'Sports day'])
  stop()
})

test('an incomplete answer is shown, and loads again when it is next opened', async () => {
  const client = createAdminQueryClient()
  const read = {
    queryKey: adminQueryKeys.leave(INSTITUTE),
    queryFn: async () => {
      void readAgainWhenOpened()
      return 'nameless'
    },
  }
  expect(await client.fetchQuery(read)).toBe('nameless')
  await expect.poll(() => client.getQueryState(read.queryKey)).toMatchObject({ data: 'nameless', isInvalidated: true })
})

test('the names of students load again only when one may have changed', async () => {
  const client = createAdminQueryClient()
  const load = vi.fn(async () => 'names')
  for (const changed of ['transport', 'enrollments'] as const) {
    await cachedAdminFetch(adminCacheKey('students', INSTITUTE), load)
    await refreshChanged(client, { instituteId: INSTITUTE, changes: [changed] })
    await cachedAdminFetch(adminCacheKey('students', INSTITUTE), load)
    expect(load).toHaveBeenCalledTimes(changed === 'transport' ? 1 : 2)
  }
})
