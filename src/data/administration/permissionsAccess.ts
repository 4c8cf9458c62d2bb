import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import type { MaybePartial } from '../../core/query/result.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { loadMappedList } from '../loading.ts'
import { listStaff, type StaffMemberDto } from '../people/staff.ts'
import { listAllTeachers, type TeacherDto } from '../people/teachers.ts'
import {
  type AccessAssigneeRecord,
  type AccessRoleRecord,
  listAccessAssignees,
  listAccessRoles,
} from './accessRoles.ts'

/** The access roles of an institute, the staff logins that hold a role, and the people who can get such a login. */
export interface PermissionsAccess extends MaybePartial {
  roles: AccessRoleRecord[]
  assignees: AccessAssigneeRecord[]
  teachers: Pick<TeacherDto, 'id' | 'displayName' | 'email' | 'phone'>[]
  staffAccounts: StaffMemberDto[]
  /** If either list of people fails to load, roles can still be edited, but not assigned. */
  teachersCatalogFailed: boolean
  staffCatalogFailed: boolean
}

/** Rejects when roles or holders cannot be read: there would be nothing to show. */
export async function loadPermissionsAccess(instituteId: Uuid): Promise<PermissionsAccess> {
  const [roles, assignees, teachers, staff] = await Promise.all([
    listAccessRoles(instituteId),
    listAccessAssignees(instituteId),
    listAllTeachers({ instituteId }).catch(() => null),
    listStaff({ instituteId }).catch(() => null),
  ])
  return {
    roles,
    assignees,
    // This result is stored on the device, so keep only the personal data that the select field shows.
    teachers: (teachers ?? []).map(({ id, displayName, email, phone }) => ({ id, displayName, email, phone })),
    staffAccounts: staff ?? [],
    teachersCatalogFailed: teachers === null,
    staffCatalogFailed: staff === null,
    isPartial: !teachers || !staff,
  }
}

export const permissionsAccessQuery = instituteQuery(adminQueryKeys.permissions, (id) =>
  loadPermissionsAccess(id ?? ''),
)

export const usePermissionsAccessQuery = adminQueryHook(permissionsAccessQuery)

/** Only the staff logins, for users who may see them but not create any. */
export const accessAssigneesQuery = instituteQuery(
  (instituteId) => adminQueryKeys.permissions(instituteId, 'logins'),
  (instituteId) =>
    loadMappedList(
      instituteId,
      (id) => listAccessAssignees(id),
      (logins) => logins,
      'Failed to load staff accounts',
    ),
)
export const useAccessAssigneesQuery = adminQueryHook(accessAssigneesQuery)
