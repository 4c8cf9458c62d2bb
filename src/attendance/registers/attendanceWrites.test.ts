import { afterAll, expect, test, vi } from 'vitest'
import type { ApiClient } from '../../core/api/client.ts'
import type { OfflineQueueItem } from '../../core/offline/items.ts'
import { enqueueOfflineWrite } from '../../core/offline/queue.ts'
import { getAttendanceRegister } from '../../data/attendance.ts'
import { openSchool } from '../../data/testing.ts'
import { withAllMarks } from './attendanceWrites.ts'

const path = '/api/v1/attendance/registers/5f0c1d9e-3f5b-4c55-9a53-0d5f0d1f3c11'
const waiting = (payload: object) => ({ payload: { kind: 'admin-api', ...payload } }) as unknown as OfflineQueueItem

// The next file must not meet the change that waits here.
afterAll(() => void vi.resetModules())

test('marks that waited for the network join those that others have made meanwhile', async () => {
  const marks = ['ravi', 'sita'].map((enrollmentId) => ({ enrollmentId, status: 'absent' }))
  const client = { get: () => Promise.resolve({ marks }) } as unknown as ApiClient
  const item = waiting({ method: 'PATCH', path, body: { marks: [{ enrollment_id: 'ravi', status: 'present' }] } })
  expect((await withAllMarks(item, client)).payload.body).toEqual({
    marks: [
      { enrollment_id: 'ravi', status: 'present' },
      { enrollment_id: 'sita', status: 'absent' },
    ],
  })
  const others = [
    waiting({ method: 'POST', path: `${path}/submit`, body: null }),
    waiting({ method: 'PATCH', path, body: {} }),
  ]
  for (const other of others) expect(await withAllMarks(other, client)).toBe(other)
})

test('marks never join those that were read earlier, which others may have changed', async () => {
  const school = await openSchool()
  const register = await getAttendanceRegister(school.idOf('attendanceRegisters'))
  const write = { method: 'PATCH', path: `/api/v1/attendance/registers/${register.id}`, body: { marks: [] } }
  const item = enqueueOfflineWrite({ op: 'update', module: '', label: '', payload: { kind: 'admin-api', ...write } })
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  await expect(withAllMarks(item)).rejects.toThrow('Network request failed')
  vi.unstubAllGlobals()
})
