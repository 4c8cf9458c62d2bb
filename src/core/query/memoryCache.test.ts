import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cachedAdminFetch, invalidateAdminCache, invalidateAdminInstituteCache, peekAdminCache } from './memoryCache.ts'

/** A loader that resolves when the test calls `answer`, and counts its calls. */
function slowLoader() {
  const answers: ((value: string) => void)[] = []
  const load = () => new Promise<string>((resolve) => answers.push(resolve))
  return { load, answer: (run: number, value: string) => answers[run]?.(value), runs: () => answers.length }
}

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  invalidateAdminCache('admin:')
  vi.useRealTimers()
})

test('calls at the same time share one load', async () => {
  const { load, answer, runs } = slowLoader()
  const both = Promise.all([cachedAdminFetch('admin:a', load), cachedAdminFetch('admin:a', load)])
  answer(0, 'new')
  expect(await both).toEqual(['new', 'new'])
  expect(runs()).toBe(1)
})

test.each([
  ['fresh', 89_000, 'old', 1],
  ['a little old: returned at once, and loaded again in the background', 100_000, 'old', 2],
  ['too old to be returned', 360_000, 'new', 2],
])('a value that is %s', async (_, age, expected, runsExpected) => {
  const { load, answer, runs } = slowLoader()
  const first = cachedAdminFetch('admin:a', load)
  answer(0, 'old')
  await first
  vi.advanceTimersByTime(age)

  const second = cachedAdminFetch('admin:a', load)
  if (expected === 'new') answer(1, 'new')
  expect(await second).toBe(expected)
  expect(runs()).toBe(runsExpected)
})

test('an answer from before a write is not kept', async () => {
  const { load, answer } = slowLoader()
  const before = cachedAdminFetch('admin:fees:1', load)
  invalidateAdminCache('admin:fees')
  answer(0, 'before the write')
  expect(await before).toBe('before the write')
  expect(peekAdminCache('admin:fees:1')).toBeNull()
})

test('a forced load wins over one that is still running', async () => {
  const { load, answer } = slowLoader()
  const normal = cachedAdminFetch('admin:a', load)
  const forced = cachedAdminFetch('admin:a', load, { force: true })
  answer(1, 'forced')
  await forced
  answer(0, 'late')
  await normal
  expect(peekAdminCache('admin:a')).toBe('forced')
})

test('a failed load keeps the old value, and the next call tries again', async () => {
  await cachedAdminFetch('admin:a', async () => 'old')
  vi.advanceTimersByTime(100_000)
  const failing = vi.fn(async () => {
    throw new Error('no network')
  })
  expect(await cachedAdminFetch('admin:a', failing)).toBe('old')
  expect(await cachedAdminFetch('admin:a', failing)).toBe('old')
  expect(failing).toHaveBeenCalledTimes(2)
})

test('leaving an institute removes only its own answers', async () => {
  for (const key of ['admin:students-dir:A', 'admin:setup-checklist:A', 'admin:students-dir:B']) {
    await cachedAdminFetch(key, async () => key)
  }
  invalidateAdminInstituteCache('A')
  expect(peekAdminCache('admin:students-dir:A')).toBeNull()
  expect(peekAdminCache('admin:setup-checklist:A')).toBeNull()
  expect(peekAdminCache('admin:students-dir:B')).not.toBeNull()
})
