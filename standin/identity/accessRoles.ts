/*
 * Serves access roles and the staff logins that hold them. Creating a login touches up to four
 * kinds of record: the account with its secrets, the teacher's link to it, the membership that
 * carries the status, and the login with its role and sections. `createHolder` and `changeHolder`
 * both run `checkLogin` before their first write and answer through `holder`, which joins these
 * records again. Deleting a login or its role goes through `endLogin`, which leaves the account in
 * place.
 */
import type { AccessAssigneeRecord } from '../../src/data/administration/accessRoles.ts'
import type { Api, Call } from '../kit/api.ts'
import { email, idOf, list, mapOf, nullable, oneOf, optional, orElse, phone, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict, invalid } from '../kit/refusal.ts'
import { checkUnique, resource } from '../kit/resource.ts'
import { hashSecret } from '../kit/secrets.ts'
import type { World } from '../world.ts'
import type { Account, StaffLogin } from './rows.ts'
import { newPassword, newPin } from './staffSignIn.ts'

/**
 * Shared by creation and change. The login name, the PIN and the linked person are in the shape
 * for creation only, so a later change cannot alter them.
 */
const holderFields = {
  accessRoleId: idOf('accessRoles'),
  displayName: text({ max: 200 }),
  email: nullable(email),
  phone: nullable(phone),
  assignedSectionKeys: orElse(list(text()), []),
}
/**
 * A request can choose between these two only. The third status, `ended`, is set by `endLogin`.
 */
const membershipStatus = oneOf('active', 'suspended')

const uniqueLogin = [
  { fields: ['email' as const], message: 'A staff login with this e-mail address already exists.' },
  { fields: ['phone' as const], message: 'A staff login with this mobile number already exists.' },
  { fields: ['username' as const], message: 'A staff login with this login name already exists.' },
]

/** A login with an access role: what the client calls an assignee. */
function holder(world: World, login: StaffLogin): AccessAssigneeRecord {
  // The client learns whether a PIN exists, but not its hash. A membership that is missing or has
  // any status other than `active` is reported as `suspended`.
  return {
    id: login.id,
    instituteId: login.instituteId,
    displayName: login.displayName,
    email: login.email,
    phone: login.phone,
    username: login.username,
    hasPin: Boolean(world.accounts.get(login.userId)?.pin),
    accessRoleId: login.accessRoleId!,
    accessRoleName: world.accessRoles.get(login.accessRoleId)?.name ?? '',
    linkedPersonType: login.linkedTeacherId ? 'teacher' : login.linkedStaffId ? 'staff' : null,
    linkedTeacherId: login.linkedTeacherId,
    linkedStaffId: login.linkedStaffId,
    assignedSectionKeys: login.assignedSectionKeys,
    membershipStatus: membershipOf(world, login)?.status === 'active' ? 'active' : 'suspended',
  }
}

/**
 * Does not filter by status, so an ended membership is found too. `createHolder` relies on this to
 * revive it instead of adding a second one for the same person and institute.
 */
const membershipOf = (world: World, { instituteId, userId }: StaffLogin) =>
  world.memberships.where({ instituteId, userId })[0]

/**
 * Expects the complete login, as `changeHolder` passes after merging: a change that only removes
 * the phone number must still be refused if there is no e-mail address either.
 */
function checkLogin(world: World, login: StaffLogin) {
  if (!login.email && !login.phone) throw invalid('An e-mail address or a mobile number is needed.')
  const role = world.accessRoles.get(login.accessRoleId)
  // This role works on assigned sections, so a login that has it must name at least one. Other
  // roles may have an empty list.
  if (role?.systemKey === 'attendance_coordinator' && login.assignedSectionKeys.length === 0)
    throw invalid({ assigned_section_keys: 'must name a section' })
  checkUnique(world.staffLogins, login, uniqueLogin)
}

/**
 * Throws if the person also has an account outside this institute. Otherwise the institute could change the person's
 * password and sign in as them at the other institute.
 */
function checkOwnPerson(world: World, account: Account, instituteId: string) {
  // Memberships of every status count, so even one that has ended at another institute blocks the
  // request. Operators are refused even without a membership.
  const elsewhere = world.memberships.where({ userId: account.id }).some((place) => place.instituteId !== instituteId)
  if (account.operator || elsewhere) throw conflict('This person already has an account outside this institute.')
}

/**
 * The membership is kept with the status `ended`, for which `accessOf` finds no active membership
 * and returns null. The account survives, so a new login can be attached to it later.
 */
function endLogin(world: World, login: StaffLogin) {
  const membership = membershipOf(world, login)
  if (membership) world.memberships.change(membership.id, { status: 'ended' })
  world.staffLogins.delete(login.id)
}

function createHolder(call: Call) {
  const { world } = call
  const instituteId = call.bodyInstitute()
  const body = call.body(
    {
      ...holderFields,
      username: text({ form: /^[a-z0-9._-]{3,64}$/ }),
      password: newPassword,
      pin: newPin,
      linkedTeacherId: orElse(nullable(idOf('teachers')), null),
      linkedStaffId: orElse(nullable(idOf('staff')), null),
      membershipStatus: optional(membershipStatus),
    },
    instituteId,
  )
  // `fields` keeps what belongs in the login record. The password and PIN are split off so that
  // they are not stored there as plain text, and the status goes to the membership.
  const { password, pin, membershipStatus: status = 'active', ...fields } = body
  if (body.linkedTeacherId && body.linkedStaffId) throw invalid('A login belongs to a teacher or to a staff member.')

  const teacher = world.teachers.get(body.linkedTeacherId)
  // The account already linked to the teacher takes precedence over one with the same e-mail
  // address. If neither exists, a new user id is made.
  const known =
    world.accounts.get(teacher?.userProfileId) ?? world.accounts.all().find(({ email }) => email === body.email)
  if (known) checkOwnPerson(world, known, instituteId)
  const userId = known?.id ?? newId()
  const login: StaffLogin = { id: newId(), instituteId, userId, needsCode: true, ...fields }
  // Checked before the first save, so that a refused login leaves no account or membership behind.
  checkLogin(world, login)

  const secrets = { password: hashSecret(password), pin: hashSecret(pin) }
  const { displayName, phone } = body
  // An account needs an address even if the login has only a phone number. An existing account
  // then keeps its own; a new one gets a placeholder built from its id, under a top-level domain
  // reserved for names that do not exist.
  const address = body.email ?? known?.email ?? `${userId}@accounts.invalid`
  const profile = { avatarUrl: null, status: 'active' as const, operator: false }
  // The order of the spreads matters: a known account overrides the defaults and so keeps its
  // avatar, status and operator flag, while name, phone, address and both secrets are replaced by
  // the new ones.
  world.accounts.save({ ...profile, ...known, id: userId, email: address, displayName, phone, ...secrets })
  // Stores the link that the account lookup above tries first.
  if (teacher) world.teachers.change(teacher.id, { userProfileId: userId })
  const membership = membershipOf(world, login)
  const time = new Date().toISOString()
  const roles = [teacher ? 'teacher' : 'staff']
  // An existing membership overrides the new id, times and roles, and `status` comes last so that
  // it applies in both cases. For example, an ended membership with the role `teacher` keeps its
  // id and role and becomes active again.
  world.memberships.save({
    id: newId(),
    createdAt: time,
    updatedAt: time,
    roles,
    instituteId,
    userId,
    ...membership,
    status,
  })
  return holder(world, world.staffLogins.save(login))
}

function changeHolder(call: Call) {
  const { world } = call
  const previous = call.record(world.staffLogins)
  const shape = { ...holderFields, membershipStatus, password: newPassword }
  const { membershipStatus: status, password, ...fields } = call.change(shape, previous.instituteId)
  const account = world.accounts.get(previous.userId)!
  const login = { ...previous, ...fields }
  // Address, phone number and password decide who can sign in to the account, so changing one
  // requires that the person belongs to this institute alone. A new role or other sections do not.
  if (password || login.email !== previous.email || login.phone !== previous.phone)
    checkOwnPerson(world, account, previous.instituteId)
  if (
    login.email !== previous.email &&
    world.accounts.all().some(({ id, email }) => id !== account.id && email === login.email)
  )
    throw conflict('An account with this e-mail address already exists.')
  checkLogin(world, login)

  // The account repeats the name and contact details of the login, so both are written together.
  // Without an e-mail address it gets the placeholder again, and the password stays as it is
  // unless a new one was sent.
  world.accounts.change(account.id, {
    email: login.email ?? `${account.id}@accounts.invalid`,
    displayName: login.displayName,
    phone: login.phone,
    ...(password && { password: hashSecret(password) }),
  })
  const membership = membershipOf(world, login)
  if (status && membership) world.memberships.change(membership.id, { status })
  return holder(world, world.staffLogins.save(login))
}

export function accessRoles(api: Api) {
  resource(api, {
    path: '/access-roles',
    records: 'accessRoles',
    body: {
      name: text({ max: 100 }),
      scope: text({ min: 0 }),
      description: nullable(text({ min: 0 })),
      permissions: mapOf(oneOf('full', 'read', 'none')),
    },
    fresh: () => ({ isSystem: false, systemKey: null }),
    // Logins must not outlive their role. With the role gone, `accessOf` would fall back to the
    // membership, and a holder with the membership role `staff` could then read all pages.
    remove: (role, { world }) => {
      if (role.isSystem) throw conflict('A role of the system cannot be deleted.')
      for (const login of world.staffLogins.where({ accessRoleId: role.id })) endLogin(world, login)
    },
  })

  // Staff logins without an access role are left out, which is why `holder` can treat the role id
  // as present.
  api.get('/access-assignees', (call) => {
    const logins = call.records(call.world.staffLogins)
    return logins.filter(({ accessRoleId }) => accessRoleId).map((login) => holder(call.world, login))
  })
  api.post('/access-assignees', createHolder)
  api.patch('/access-assignees/:id', changeHolder)
  api.delete('/access-assignees/:id', (call) => {
    const login = call.recordToDelete(call.world.staffLogins)
    if (login) endLogin(call.world, login)
  })
}
