import { afterEach, expect, test } from 'vitest'
import { getApiAccessState, setApiAccessState } from '../../core/access/permissions.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import { resolveAttendanceViewer } from './viewer.ts'

const before = getApiAccessState()
afterEach(() => setApiAccessState(before))

test.each([
  ['nobody', null, null, 'principal', false],
  ['a principal', { role: 'principal' }, null, 'principal', false],
  ['the office', { role: 'it_admin' }, null, 'admin', true],
  ['an academic coordinator', { role: 'coordinator' }, 'academic_coordinator', 'academic_coordinator', true],
  ['a principal who coordinates', { role: 'principal' }, 'attendance_coordinator', 'attendance_coordinator', true],
])('%s', (_, user, accessRoleSystemKey, persona, canMonitor) => {
  setApiAccessState({ ...before, accessRoleSystemKey, assignedSectionKeys: ['Class 10::a'] })
  expect(resolveAttendanceViewer(user as AuthUser | null)).toMatchObject({
    persona,
    canMonitor,
    assignedSectionKeys: persona === 'attendance_coordinator' ? ['10::A'] : [],
  })
})
