import { getAdminApiClient, getServiceClient } from '../../core/api/admin.ts'
import { changedFields } from '../../core/api/changes.ts'
import { withChoicesOfOthers } from '../../core/api/choices.ts'
import { optionalUuid, requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import type { Completion } from '../../core/api/write.ts'
import { visibleEmail } from '../../core/format/email.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { OPENED_FRESH_MS } from '../../core/query/modules.ts'
import { type AdminQuery, adminQueryHook, instituteEnabled } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

export type MembershipStatus = 'active' | 'invited' | 'suspended' | 'ended'

/** A person's place in an institute. */
export interface MembershipDto {
  id: Uuid
  userId: Uuid
  displayName: string | null
  email: string | null
  status: MembershipStatus
  /** Codes of platform roles, also of some that the catalogue no longer holds. */
  roles: string[]
  /** The day of joining. */
  createdAt: IsoTime
  updatedAt: IsoTime
}

export interface MembershipListItem extends MembershipDto {
  identityLabel: string
  /** "institute admin, teacher" */
  rolesLabel: string
}

interface MembershipFilter {
  instituteId: Uuid
  status?: string
  userId?: Uuid
}

async function listMemberships({ instituteId, status, userId }: MembershipFilter, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const user_id = optionalUuid(userId, 'user_id')
  return client.get<MembershipDto[]>(withQuery('/api/v1/memberships', { institute_id, status, user_id }))
}

/** `previous`: the roles before the user changed them. */
export async function updateMembership(
  { id, instituteId }: { id: Uuid; instituteId: Uuid },
  { status, roles, previous }: { status?: MembershipStatus; roles?: string[]; previous?: { roles: string[] } },
  client = getAdminApiClient(),
) {
  const codes = roles?.map((code) => code.trim()).filter(Boolean)
  const path = `/api/v1/memberships/${requireUuid(id, 'membership_id')}`
  const changes = changedFields({ status, roles: codes, previous })
  const body = { institute_id: requireUuid(instituteId, 'institute_id'), ...changes }
  return client.patch<MembershipDto>(path, body, { complete: { withRolesOfOthers } })
}

/**
 * Applies the role changes to the roles that the membership has now. The service cannot return a single membership, so
 * this reads all memberships of the institute. The request body contains `institute_id` only for this purpose, so it is
 * removed before sending.
 */
export const withRolesOfOthers: Completion = ({ path, body }) => {
  const { institute_id: instituteId, ...changes } = body as { institute_id: Uuid }
  return withChoicesOfOthers({ path, body: changes }, async () => {
    const memberships = await listMemberships({ instituteId }, getServiceClient())
    return memberships.find(({ id }) => path.endsWith(id))
  })
}

/** Ends only the membership. The account and the profile stay. */
export async function deleteMembership(membershipId: Uuid, client = getAdminApiClient()) {
  await client.delete(`/api/v1/memberships/${requireUuid(membershipId, 'membership_id')}`)
}

function membershipIdentityLabel({ displayName, email }: Pick<MembershipDto, 'displayName' | 'email'>): string {
  return displayName?.trim() || visibleEmail(email) || 'Member'
}

function membershipDtoToItem(membership: MembershipDto): MembershipListItem {
  return {
    ...membership,
    displayName: membership.displayName ?? null,
    email: visibleEmail(membership.email),
    identityLabel: membershipIdentityLabel(membership),
    rolesLabel: (membership.roles ?? []).map((code) => code.replaceAll('_', ' ')).join(', '),
  }
}

export async function loadMemberships(
  instituteId: Uuid | null,
  { status }: { status?: string } = {},
): Promise<AdminListResult<MembershipListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listMemberships({ instituteId: id, status }),
    (memberships) => requireList(memberships, 'Memberships').map(membershipDtoToItem),
    'Failed to load memberships',
  )
}

export const membershipsQuery = (
  instituteId: Uuid | null,
  status = '',
  enabled = true,
): AdminQuery<AdminListResult<MembershipListItem>> => ({
  queryKey: adminQueryKeys.accounts(instituteId, { status: status || null }),
  queryFn: () => loadMemberships(instituteId, { status }),
  enabled: instituteEnabled(instituteId, enabled),
  staleTime: OPENED_FRESH_MS,
})

export const useAccountsMembershipsQuery = adminQueryHook(membershipsQuery)
