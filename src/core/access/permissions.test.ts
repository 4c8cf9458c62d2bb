import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { FakeStorage } from '../testing/fakeStorage.ts'
import { getApiAccessState, getApiRolePermission } from './permissions.ts'
import { clearApiAccessState, syncApiAccessPermissions } from './readPermissions.ts'

const [a, b] = ['4ac7fd89-51a0-58ab-bc38-8288ee503207', 'e41eb5e9-cecc-40c0-a83f-67ba964896f3']
const service = vi.fn<() => Promise<Response>>()
const answer = (permissions: object, instituteWide = false) =>
  Response.json({ data: { permissions, instituteWide, assignedSectionKeys: [] } })

beforeEach(() => {
  const session = { access_token: 'token', refresh_token: 'token', expires_at: Date.now() / 1000 + 3600 }
  const storage = new FakeStorage()
  storage.setItem('tavrin.admin.supabase.auth.v1', JSON.stringify(session))
  vi.stubGlobal('localStorage', storage)
  vi.stubGlobal('location', { origin: 'http://school.test' })
  vi.stubGlobal('fetch', service)
  clearApiAccessState()
})
afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['/', { '/': 'full' }, 'full'],
  ['/fees', { '/': 'full' }, 'none'],
  ['/students/7', { '/students': 'read', '/students/import': 'full' }, 'read'],
  ['/students/import/7', { '/students': 'read', '/students/import': 'full' }, 'full'],
  ['/studentsx', { '/students': 'full' }, 'none'],
])('%s with %o is open at %s', async (path, permissions, level) => {
  service.mockResolvedValueOnce(answer(permissions))
  await syncApiAccessPermissions(a, 'asha')
  expect(getApiRolePermission(path)).toBe(level)
})

test.each([
  ['for an institute that has been left', [b]],
  ['from before the user changed institute and came back', [b, a]],
])('a late answer %s is dropped', async (_, visited) => {
  let answerLate: (response: Response) => void = () => {}
  service.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)))
  const late = syncApiAccessPermissions(a, 'asha')
  for (const instituteId of visited) {
    service.mockResolvedValueOnce(answer({}, true))
    await syncApiAccessPermissions(instituteId, 'asha')
  }
  answerLate(answer({ '/': 'read' }))
  await late
  expect(getApiAccessState()).toMatchObject({ instituteId: visited.at(-1), instituteWide: true })
})

test('without an answer, the last permissions of the same user are used', async () => {
  service.mockResolvedValueOnce(answer({ '/fees': 'read' }))
  await syncApiAccessPermissions(a, 'asha')
  service.mockRejectedValue(new TypeError('Failed to fetch'))
  expect((await syncApiAccessPermissions(a, 'asha')).permissions).toEqual({ '/fees': 'read' })
  expect((await syncApiAccessPermissions(a, 'ravi')).permissions).toEqual({})
})
