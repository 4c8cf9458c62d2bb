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
} from '../../data/attendance/attendancePersonas.ts'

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
  if (!user) {
    const nobody = resolveAttendancePersona({ persona: 'principal' })
    return { ...nobody, canMark: false, canMonitor: false, canView: false }
  }
  const { assignedSectionKeys } = getApiAccessState()
  return resolveAttendancePersona({ persona: personaOf(user), assignedSectionKeys })
}
