import { expect, test } from 'vitest'
import { openSchool } from '../../data/testing.ts'
import { withMarksOfOthers } from './attendanceWrites.ts'

test('changed marks are sent with the current marks of others, not with those loaded earlier', async () => {
  const school = await openSchool()
  const register = school.world.attendanceRegisters.get(school.idOf('attendanceRegisters'))!
  const [first, ...others] = register.marks
  const write = {
    path: `/api/v1/attendance/registers/${register.id}`,
    body: { marks: [{ enrollment_id: first!.enrollmentId, status: 'late' }] },
  }
  expect(await withMarksOfOthers(write)).toEqual({
    marks: [
      ...write.body.marks,
      ...others.map(({ enrollmentId, status }) => ({ enrollment_id: enrollmentId, status })),
    ],
  })
  await school.dev('POST', '/faults', { path: write.path, drop: true })
  await expect(withMarksOfOthers(write)).rejects.toThrow('Network request failed')
})
