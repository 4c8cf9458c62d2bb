import { afterEach, expect, test, vi } from 'vitest'
import { ApiClientError } from '../api/error.ts'
import { createAdminQueryClient, queryRetryDelay, shouldRetryQuery } from './client.ts'
import { adminQueryKeys, sharesSubject } from './keys.ts'
import { showsChanges } from './modules.ts'
import { shouldDehydrateAdminQuery } from './persistence.ts'
import { asAdminQueryResult } from './result.ts'

afterEach(() => vi.unstubAllGlobals())

const failure = (status: number) => new ApiClientError({ status, code: 'UNKNOWN', message: 'Refused' })

test.each([
  ['a refusal', 403, 0, true, false],
  ['a failure of the service', 500, 0, true, true],
  ['its second failure', 500, 1, true, false],
  ['any failure without network', 500, 0, false, false],
])('retrying %s', (_, status, failures, onLine, expected) => {
  vi.stubGlobal('navigator', { onLine })
  expect(shouldRetryQuery(failures, failure(status))).toBe(expected)
})

test('after a refreshed session the second try comes sooner', () => {
  expect(queryRetryDelay(0, failure(401))).toBe(350)
  expect(queryRetryDelay(0, failure(500))).toBe(800)
})

test.each([
  [
    'other filters of a list',
    adminQueryKeys.students('A', { q: 'a' }),
    adminQueryKeys.students('A', { q: 'ab' }),
    true,
  ],
  ['another institute', adminQueryKeys.academicYears('A'), adminQueryKeys.academicYears('B'), false],
  ['another list', adminQueryKeys.students('A'), adminQueryKeys.teachers('A'), false],
  ['another student', adminQueryKeys.student('A', '1'), adminQueryKeys.student('A', '2'), false],
  ['another day', adminQueryKeys.attendance('A', 'day 1'), adminQueryKeys.attendance('A', 'day 2'), true],
])('old data shown while %s loads', (_, previous, next, expected) => {
  expect(sharesSubject(previous, next)).toBe(expected)
})

test.each([
  ['a renamed student', 'students', adminQueryKeys.student('A', '1'), true],
  ['a renamed student', 'students', adminQueryKeys.fees('A'), true],
  ['a renamed student', 'students', adminQueryKeys.subjects('A'), false],
  ['a published marks sheet', 'marks', adminQueryKeys.marks('A', 'infinite'), true],
  ['a published marks sheet', 'marks', adminQueryKeys.students('A'), false],
  ['a photo', 'photos', adminQueryKeys.photosSignedUrl('student', '1'), false],
] as const)('%s (%s) makes %j stale: %s', (_, changed, queryKey, expected) => {
  expect(showsChanges(queryKey, [changed])).toBe(expected)
})

const ready = { status: 'success', data: { status: 'ready' } }

test.each([
  ['a list', adminQueryKeys.students('A', { token: 'x' }), ready, true],
  ['the home summary', adminQueryKeys.homeSummary('A'), ready, true],
  ['widgets of one day', adminQueryKeys.homeWidgets('A', '2026-06-05'), ready, false],
  ['notifications', adminQueryKeys.notifications('A'), ready, false],
  ['photos of people', adminQueryKeys.photosTeachers('A'), ready, false],
  ['signed addresses', adminQueryKeys.photosSignedUrl('student', '1'), ready, false],
  ['a key with the word "refresh"', adminQueryKeys.reports('A', 'RefreshLog'), ready, false],
  ['a failure', adminQueryKeys.students('A'), { status: 'error', data: undefined }, false],
  [
    'rows whose refresh got no answer',
    adminQueryKeys.students('A'),
    { status: 'error', data: {}, error: failure(0) },
    true,
  ],
  [
    'rows whose refresh was refused',
    adminQueryKeys.students('A'),
    { status: 'error', data: {}, error: failure(403) },
    false,
  ],
  ['a refusal', adminQueryKeys.students('A'), { status: 'success', data: { status: 'forbidden' } }, false],
  ['a query of another application', ['other', 'A'], ready, false],
])('saving %s', (_, queryKey, state, expected) => {
  expect(shouldDehydrateAdminQuery({ queryKey, state } as never)).toBe(expected)
})

test.each([
  [{ status: 'forbidden' }, 403, 'FORBIDDEN', 'Access denied'],
  [{ status: 'error', errorMessage: ' Token Invalid or Expired ' }, 401, 'UNAUTHENTICATED', 'Token Invalid or Expired'],
  [{ status: 'error', errorMessage: ' ' }, 0, 'NETWORK_ERROR', 'Request failed'],
])('the loader result %j becomes an error', (result, status, code, message) => {
  expect(() => asAdminQueryResult(result)).toThrow(expect.objectContaining({ status, code, message }))
})

test.each([[{ status: 'empty', items: [] }], [['a']], [null]])('the result %j is data', (result) => {
  expect(asAdminQueryResult(result)).toBe(result)
})

test('an incomplete answer is shown and loads again', async () => {
  const client = createAdminQueryClient()
  const answers = [{ items: ['10-A'], isPartial: true }, { items: ['10-A · Asha Rao'] }]
  const queryFn = vi.fn(async () => answers.shift())
  const read = () => client.fetchQuery({ queryKey: adminQueryKeys.classes('institute'), queryFn })
  expect(await read()).toMatchObject({ items: ['10-A'] })
  expect(await read()).toMatchObject({ items: ['10-A · Asha Rao'] })
  await read()
  expect(queryFn).toHaveBeenCalledTimes(2)
})
