/*
 * Tells the client who is signed in and what that account may do. The first route describes the
 * account and its institutes; the second reports the result of `accessOf` for one institute.
 */
import type { MyAccessPermissions } from '../../src/core/access/permissions.ts'
import type { MeInstitute, MeResponse } from '../../src/core/auth/me.ts'
import type { Api } from '../kit/api.ts'
import { accessOf } from './access.ts'

export function signedInUser(api: Api) {
  api.get('/me', ({ world, caller }): MeResponse => {
    // Filters by the status of the institute, not of the membership, so a suspended membership in
    // an active institute is listed with its status.
    const institutes = world.memberships
      .where({ userId: caller.id })
      .filter(({ instituteId }) => world.institutes.get(instituteId)?.status === 'active')
      .map(({ instituteId, status, roles }) => ({ instituteId, status, roles }) as MeInstitute)
    const { id, displayName, email, status, operator } = caller
    return { user: { id }, profile: { displayName, email, status }, platformOperator: { active: operator }, institutes }
  })

  api.get('/me/access/permissions', (call): MyAccessPermissions => {
    // Without an access role, the three role fields are null but the permissions are still filled
    // in.
    const access = accessOf(call.world, call.caller, call.institute(true))!
    return {
      accessRoleId: access.role?.id ?? null,
      accessRoleName: access.role?.name ?? null,
      accessRoleSystemKey: access.role?.systemKey ?? null,
      permissions: access.permissions,
      assignedSectionKeys: access.assignedSectionKeys,
      instituteWide: access.instituteWide,
    }
  })
}
