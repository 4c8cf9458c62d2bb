import { ACCESS_ROLE_SYSTEM_KEYS, type RoutePermissionLevel } from '../../core/access/permissions.ts'
import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { changedFields, given, toWire } from '../../core/api/changes.ts'
import { withChoicesOfOthers } from '../../core/api/choices.ts'
import type { CreateMemory } from '../../core/api/create.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { Completion } from '../../core/api/write.ts'
import { ADMIN_NAV_SECTIONS } from '../../core/pages/navigation.ts'
import { requireList } from '../loading.ts'

export interface AccessRoleRecord {
  id: Uuid
  instituteId: Uuid
  name: string
  scope: string
  description: string | null
  permissions: Record<string, RoutePermissionLevel>
  /** True for a built-in role, which can be changed, but not deleted. */
  isSystem: boolean
  systemKey: string | null
}

/** A staff login that holds an access role. */
export interface AccessAssigneeRecord {
  id: Uuid
  instituteId: Uuid
  displayName: string
  email: string | null
  phone: string | null
  username: string | null
  hasPin: boolean
  accessRoleId: Uuid
  accessRoleName: string
  linkedPersonType: 'teacher' | 'staff' | null
  linkedTeacherId: Uuid | null
  linkedStaffId: Uuid | null
  membershipStatus: 'active' | 'suspended'
  /** "10::A" */
  assignedSectionKeys: string[]
}

type AccessRoleInput = Pick<AccessRoleRecord, 'name' | 'scope' | 'description' | 'permissions'>

/** Only the pages whose permission level changes. Null removes a page from the map. */
export type PermissionChanges = Record<string, RoutePermissionLevel | null>

export interface AccessRoleChange extends Partial<Omit<AccessRoleInput, 'permissions'>> {
  permissions?: PermissionChanges
}

interface AccessAssigneeChange {
  accessRoleId?: Uuid
  password?: string
  displayName?: string
  email?: string | null
  phone?: string | null
  assignedSectionKeys?: string[]
  membershipStatus?: AccessAssigneeRecord['membershipStatus']
}

interface NewAccessAssignee extends AccessAssigneeChange {
  instituteId: Uuid
  accessRoleId: Uuid
  displayName: string
  username?: string | null
  pin?: string | null
  linkedTeacherId?: Uuid | null
  linkedStaffId?: Uuid | null
}

const ofInstitute = (instituteId: Uuid) => ({ institute_id: requireUuid(instituteId, 'institute_id') })

export async function listAccessRoles(instituteId: Uuid, client = getAdminApiClient()) {
  const roles = await client.get<AccessRoleRecord[]>(withQuery('/api/v1/access-roles', ofInstitute(instituteId)))
  return requireList(roles, 'Access roles').map((role) => ({ ...role, permissions: role.permissions ?? {} }))
}

export async function createAccessRole(
  { instituteId, name, scope, description, permissions }: AccessRoleInput & { instituteId: Uuid },
  client = getAdminApiClient(),
) {
  const body = { ...ofInstitute(instituteId), name, scope, description, permissions }
  return client.post<AccessRoleRecord>('/api/v1/access-roles', body, { recognise: { like: { name, scope } } })
}

export async function updateAccessRole(
  { id, instituteId }: Pick<AccessRoleRecord, 'id' | 'instituteId'>,
  change: AccessRoleChange,
  client = getAdminApiClient(),
) {
  const body = { ...ofInstitute(instituteId), ...changedFields(change) }
  return client.patch<AccessRoleRecord>(`/api/v1/access-roles/${id}`, body, { complete: { withWholeRole } })
}

/**
 * Returns the current role with the changes applied, because the service replaces a role as a whole. Sending an older
 * copy of the role would undo a colleague's change to another page.
 */
export async function withWholeRole({ path, body }: Parameters<Completion>[0]): Promise<Partial<AccessRoleInput>> {
  const { institute_id, permissions = {}, ...change } = body as AccessRoleChange & { institute_id: Uuid }
  const roles = await listAccessRoles(institute_id, getServiceClient())
  const role = roles.find(({ id }) => path.endsWith(id))
  // The role was deleted meanwhile; the service answers the update with an error.
  if (!role) return change
  const { name, scope, description } = role
  return { name, scope, description, ...change, permissions: withChanges(role.permissions, permissions) }
}

export const withChanges = (permissions: AccessRoleRecord['permissions'], changes: PermissionChanges) =>
  Object.fromEntries(
    Object.entries({ ...permissions, ...changes }).filter(
      (entry): entry is [string, RoutePermissionLevel] => entry[1] !== null,
    ),
  )

/** Also removes the staff logins that hold the role. */
export async function deleteAccessRole(roleId: Uuid, client = getAdminApiClient()) {
  await client.delete(`/api/v1/access-roles/${roleId}?remove_assignees=true`)
}

export async function listAccessAssignees(instituteId: Uuid, client = getAdminApiClient()) {
  const path = withQuery('/api/v1/access-assignees', ofInstitute(instituteId))
  const logins = await client.get<AccessAssigneeRecord[]>(path)
  return requireList(logins, 'Staff accounts').map((login) => ({
    ...login,
    assignedSectionKeys: login.assignedSectionKeys ?? [],
  }))
}

export async function createAccessAssignee(
  assignee: NewAccessAssignee,
  { memory }: { memory?: CreateMemory } = {},
  client = getAdminApiClient(),
) {
  const body = toWire({ ...assignee, instituteId: requireUuid(assignee.instituteId, 'institute_id') })
  const { displayName, email, phone, username, accessRoleId } = assignee
  const recognise = {
    like: { displayName, email, phone, username, accessRoleId },
    isUnique: true,
    checkExistingFirst: true,
  }
  return client.post<AccessAssigneeRecord>('/api/v1/access-assignees', body, { recognise, memory })
}

/**
 * `previous`: the assigned sections before the user changed them. Not queued offline, because a colleague may have
 * blocked or changed the login by the time the network is back.
 */
export async function updateAccessAssignee(
  { id, instituteId }: Pick<AccessAssigneeRecord, 'id' | 'instituteId'>,
  { previous, ...change }: AccessAssigneeChange & { previous?: Pick<AccessAssigneeRecord, 'assignedSectionKeys'> },
  client = getAdminApiClient(),
) {
  const readNow = async () => (await listAccessAssignees(instituteId, getServiceClient())).find((now) => now.id === id)
  const body = toWire({ ...change, previous: given(previous, toWire) })
  return client.patch<AccessAssigneeRecord>(`/api/v1/access-assignees/${id}`, body, {
    complete: { withChoicesOfOthers: (write) => withChoicesOfOthers(write, readNow) },
    skipOfflineQueue: true,
  })
}

export async function deleteAccessAssignee(assigneeId: Uuid, client = getAdminApiClient()) {
  await client.delete(`/api/v1/access-assignees/${assigneeId}`)
}

/** The pages that a role can open, in the order of the menu. */
export const ACCESS_ROUTE_CATALOG = ADMIN_NAV_SECTIONS.flatMap(({ label: group, items }) =>
  items.map(({ to: route, label }) => ({ route, label, group })),
)

/** The permissions that a new role starts with: no access to any page. */
export const noAccessPermissions = (): Record<string, RoutePermissionLevel> =>
  Object.fromEntries(ACCESS_ROUTE_CATALOG.map(({ route }) => [route, 'none']))

const isAttendanceCoordinatorKey = (systemKey: string | null) =>
  systemKey === ACCESS_ROLE_SYSTEM_KEYS.attendanceCoordinator

export const isAttendanceCoordinatorRole = ({ systemKey }: Pick<AccessRoleRecord, 'systemKey'>) =>
  isAttendanceCoordinatorKey(systemKey)
