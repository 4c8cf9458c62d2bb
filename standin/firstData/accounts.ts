/*
 * Fills the world with three institutes and with the accounts of the people who work in them.
 * addInstitutes has to run before addAccounts, which looks up the access roles of an institute by
 * system key or name. A person gets one account, then a membership and a staff login for each
 * institute in their list of places. Account ids derive from the username, so other seed code can
 * refer to an account without searching for it.
 */
import { openInstitute } from '../identity/institutes.ts'
import type { Account } from '../identity/rows.ts'
import { idFor } from '../kit/ids.ts'
import type { HashedSecret } from '../kit/secrets.ts'
import type { World } from '../world.ts'
import { LITTLE_MANGO, NEEMGROVE, PEEPAL_BANK, type Place } from './place.ts'

/**
 * Spread into the accounts as it stands, so these names must match the fields of Account. The
 * accounts all share the same two hashes.
 */
export interface SharedSecrets {
  password: HashedSecret
  pin: HashedSecret
}

/** The three institutes with their settings and system roles. */
export function addInstitutes(world: World) {
  const add = ({ id }: Place, name: string, code: string, kind: 'school' | 'junior_college', settings = {}) =>
    openInstitute(world, { name, code, kind, status: 'active' }, { settings }, id)
  add(NEEMGROVE, 'Neemgrove School', 'NEEMGROVE', 'school')
  add(PEEPAL_BANK, 'Peepal Bank Junior College', 'PEEPAL-JC', 'junior_college', { promotionWorkflow: 'before_result' })
  add(LITTLE_MANGO, 'Little Mango School', 'LITTLE-MANGO', 'school')
}

interface StaffPlace {
  institute: Place
  roles: string[]
  /** System key or name of the access role. */
  accessRole?: string
  /**
   * State of the membership, by default 'active'. The account itself is active in any case, so a
   * person can be suspended in one institute without losing a place in another.
   */
  status?: 'active' | 'suspended' | 'ended'
  needsCode?: boolean
  sections?: string[]
}

/** The people who sign in to the administration client. */
const PEOPLE: { name: string; host?: string; phone?: null; operator?: true; places: StaffPlace[] }[] = [
  { name: 'Vidya Hegde', places: [{ institute: NEEMGROVE, roles: ['principal'], accessRole: 'principal_root' }] },
  {
    name: 'Arjun Menon',
    places: [
      { institute: NEEMGROVE, roles: ['institute_admin'] },
      { institute: PEEPAL_BANK, roles: ['institute_admin'] },
    ],
  },
  {
    name: 'Kavita Joshi',
    places: [{ institute: NEEMGROVE, roles: ['coordinator'], accessRole: 'academic_coordinator' }],
  },
  {
    name: 'Ravi Das',
    places: [
      {
        institute: NEEMGROVE,
        roles: ['staff'],
        accessRole: 'attendance_coordinator',
        sections: ['10::A', '10::B'],
      },
    ],
  },
  { name: 'Sunil Pillai', places: [{ institute: NEEMGROVE, roles: ['accountant'], accessRole: 'Fee viewer' }] },
  {
    name: 'Farida Khan',
    places: [{ institute: NEEMGROVE, roles: ['vice_principal'], accessRole: 'vice_principal', needsCode: true }],
  },
  {
    name: 'Joseph Mathew',
    phone: null,
    places: [{ institute: NEEMGROVE, roles: ['staff'], accessRole: 'attendance_monitor', needsCode: true }],
  },
  {
    name: 'Tara Bose',
    places: [{ institute: NEEMGROVE, roles: ['staff'], accessRole: 'attendance_monitor', status: 'suspended' }],
  },
  { name: 'Leela Paul', places: [{ institute: NEEMGROVE, roles: ['staff'], status: 'ended' }] },
  {
    name: 'Rohan Kulkarni',
    host: 'littlemango.example',
    places: [{ institute: LITTLE_MANGO, roles: ['principal'], accessRole: 'principal_root' }],
  },
  { name: 'Devika Shah', host: 'lotuspond.example', places: [] },
  { name: 'Mohan Rathi', host: 'hillview.example', places: [] },
  { name: 'Anita Sen', host: 'platform.example', operator: true, places: [] },
]

export function addAccounts(world: World, secrets: SharedSecrets, nextPhone: () => string) {
  const time = new Date().toISOString()
  const feeViewer = { '/': 'read', '/students': 'read', '/fees': 'read' } as const
  // These roles go in before the people, because one person is given 'Fee viewer'. They have no
  // system key, so the lookup below can find them by name alone.
  for (const [name, permissions] of [
    ['Fee viewer', feeViewer],
    ['Library desk', { '/': 'read', '/students': 'read' } as const],
  ] as const)
    world.accessRoles.add({
      id: NEEMGROVE.id(`access-role/${name}`),
      instituteId: NEEMGROVE.instituteId,
      name,
      scope: '',
      description: null,
      permissions,
      isSystem: false,
      systemKey: null,
    })

  for (const { name, host = 'neemgrove.example', places, ...person } of PEOPLE) {
    // Replaces the first space only, so a name must have two words to give the form "first.last".
    // A third word would leave a space in the username and the e-mail address.
    const username = name.toLowerCase().replace(' ', '.')
    // A number is drawn only if phone is not null, so a person without a phone uses none up. The
    // order of PEOPLE therefore decides who gets which number.
    const account: Account = {
      id: idFor(`account/${username}`),
      email: `${username}@${host}`,
      displayName: name,
      phone: person.phone === null ? null : nextPhone(),
      avatarUrl: null,
      status: 'active',
      operator: person.operator ?? false,
      ...secrets,
    }
    world.accounts.add(account)
    // A person with an empty list keeps the account but gets no membership and no staff login.
    for (const { institute, roles, accessRole, status = 'active', needsCode = false, sections = [] } of places) {
      const place = { instituteId: institute.instituteId, userId: account.id }
      // Searches this institute alone. 'principal_root' matches by system key and 'Fee viewer' by
      // name. If accessRole is left out or matches nothing, accessRoleId becomes null without an
      // error, so a misspelt role goes unnoticed.
      const role = world.accessRoles
        .where({ instituteId: place.instituteId })
        .find((candidate) => accessRole && [candidate.systemKey, candidate.name].includes(accessRole))
      world.memberships.add({
        id: institute.id(`membership/${username}`),
        ...place,
        status,
        roles,
        createdAt: time,
        updatedAt: time,
      })
      world.staffLogins.add({
        id: institute.id(`staff-login/${username}`),
        ...place,
        displayName: name,
        email: account.email,
        phone: account.phone,
        username,
        needsCode,
        accessRoleId: role?.id ?? null,
        linkedTeacherId: null,
        linkedStaffId: null,
        assignedSectionKeys: sections,
      })
    }
  }
}
