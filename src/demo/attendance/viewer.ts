import {
  ACCESS_ROLE_SYSTEM_KEYS,
  ATTENDANCE_COORDINATOR_ROLE_ID,
  getApiAccessState,
  roleIdForSystemKey,
} from '../../core/access/permissions.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import {
  type AttendancePersonaName,
  attendancePersonaForRoleCode,
  resolveAttendancePersona,
} from '../../data/attendancePersonas.ts'

function personaOf({ role, accessRoleId }: AuthUser): AttendancePersonaName {
  const { accessRoleSystemKey } = getApiAccessState()
  const roleCode = accessRoleId ?? roleIdForSystemKey(accessRoleSystemKey)
  if (accessRoleSystemKey === ACCESS_ROLE_SYSTEM_KEYS.attendanceCoordinator) return 'attendance_coordinator'
  if (roleCode === ATTENDANCE_COORDINATOR_ROLE_ID) return 'attendance_coordinator'
  if (role === 'super_admin' || role === 'principal') return 'principal'
  return attendancePersonaForRoleCode(roleCode)
}

/** What the signed-in user may do with attendance. */
export function resolveAttendanceViewer(user: AuthUser | null) {
  const persona = user ? personaOf(user) : 'principal'
  const { assignedSectionKeys } = getApiAccessState()
  const preset = resolveAttendancePersona({ persona, assignedSectionKeys })
  const rights = user
    ? { permission: preset.routeCaps.studentAttendance }
    : { permission: 'none' as const, canMark: false, canMonitor: false, canView: false }
  return { ...preset, ...rights, isAttendanceCoordinator: persona === 'attendance_coordinator' }
}
