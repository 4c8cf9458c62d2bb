/*
 * Lists and changes the memberships of people in an institute and offers the catalogue of roles. A
 * membership row holds no name or email, so each answer is joined with the account of its user.
 * Removing a membership only ends it, which keeps the row available for the list.
 */
import type { MembershipDto } from '../../src/data/administration/memberships.ts'
import type { PlatformRoleDto } from '../../src/data/administration/platformRoles.ts'
import type { Membership } from '../identity/rows.ts'
import type { Api, Call } from '../kit/api.ts'
import { list, oneOf, text } from '../kit/body.ts'
import { invalid } from '../kit/refusal.ts'
import { without } from '../kit/without.ts'
import type { World } from '../world.ts'

const ROLES: PlatformRoleDto[] = [
  { code: 'institute_admin', label: 'Institute administrator' },
  { code: 'principal', label: 'Principal' },
  { code: 'vice_principal', label: 'Vice principal' },
  { code: 'coordinator', label: 'Coordinator' },
  { code: 'teacher', label: 'Teacher' },
  { code: 'accountant', label: 'Accountant' },
  { code: 'it_admin', label: 'IT administrator' },
  { code: 'admissions_officer', label: 'Admissions officer' },
  { code: 'staff', label: 'Staff' },
]
/**
 * Lets `change` test a role code against the catalogue without searching the list.
 */
const CODES = new Set(ROLES.map(({ code }) => code))

/**
 * Leaves out `instituteId` and adds the account's details. A missing account gives null for both,
 * and an empty display name also becomes null.
 */
function answer(world: World, membership: Membership): MembershipDto {
  const account = world.accounts.get(membership.userId)
  return {
    ...without(membership, 'instituteId'),
    displayName: account?.displayName || null,
    email: account?.email ?? null,
  }
}

function change(call: Call) {
  const membership = call.record(call.world.memberships)
  const next = call.change({ status: oneOf('active', 'invited', 'suspended', 'ended'), roles: list(text()) })
  // Members may keep a role that the platform no longer offers.
  const unknown = next.roles?.find((code) => !CODES.has(code) && !membership.roles.includes(code))
  // Names the first offending role. With `staff` and a dropped role, a member who already holds
  // the dropped one passes, anyone else is refused.
  if (unknown) throw invalid({ roles: `"${unknown}" is no role` })
  const isEmpty = Object.keys(next).length === 0
  // A request without changes answers with the row as it is and writes nothing.
  return answer(call.world, isEmpty ? membership : call.world.memberships.change(membership.id, next))
}

export function memberships(api: Api) {
  api.get('/memberships', (call) =>
    call.records(call.world.memberships, 'status', 'userId').map((membership) => answer(call.world, membership)),
  )
  api.patch('/memberships/:id', change)
  api.delete('/memberships/:id', (call) => {
    const { id, status } = call.record(call.world.memberships)
    // Ending a membership twice succeeds, but the second call does not write.
    if (status !== 'ended') call.world.memberships.change(id, { status: 'ended' })
  })

  api.get('/roles', (call) => {
    call.enterAny()
    return ROLES
  })
}
