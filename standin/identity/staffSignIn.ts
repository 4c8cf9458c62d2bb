/*
 * Signs staff in at one institute and lets them replace a forgotten password or PIN. A first
 * sign-in requests a code, exchanges it for a grant and presents that grant with password and PIN;
 * later ones need only the two secrets. Recovery runs the same code steps under its own paths and
 * then stores the new secret. No route relies on an earlier one for who the person is: each looks
 * them up again from institute and identifier, and the grant's subject connects the steps.
 */
import type { Api, Call } from '../kit/api.ts'
import { id, oneOf, optional, phoneDigits, secret, text } from '../kit/body.ts'
import { sortedBy } from '../kit/lists.ts'
import { conflict, forbidden, invalid, Refusal } from '../kit/refusal.ts'
import { hashSecret, isSecret } from '../kit/secrets.ts'
import type { World } from '../world.ts'
import type { Account, StaffLogin } from './rows.ts'

const identity = { instituteId: id, identifier: text() }
const channel = oneOf('mobile', 'email')
const code = secret(/^\d{6}$/, 'must have six digits')
/**
 * Accepts any text that is not empty. At sign-in only the comparison with the stored hash decides,
 * so a secret is not refused for its form, and PINs of every permitted length pass through.
 */
const asSent = secret(/^[^]+$/, 'is missing')
const grant = secret(/^[\da-f]{64}$/, 'is no sign-in grant')

/**
 * `[^]` also matches line breaks and blanks, so every character counts towards the eight.
 */
export const newPassword = secret(/^[^]{8,}$/, 'needs at least 8 characters')
export const newPin = secret(/^\d{4,8}$/, 'needs 4 to 8 digits')

const KIND_NAMES = {
  school: 'School',
  junior_college: 'Junior college',
  degree_college: 'Degree college',
  engineering: 'Engineering college',
  university: 'University',
}

/** Somebody who signs in at an institute. `login` is null for operators, who need none. */
interface Staff {
  account: Account
  login: StaffLogin | null
}

/** Finds a staff member by e-mail address, mobile number or login name. */
function findStaff(world: World, instituteId: string, identifier: string): Staff {
  // A person without a user name, such as an operator's account, goes by the part of the e-mail
  // address before the "@". Numbers match on their last ten digits, so "+91 90000 01234" finds
  // "9000001234". An identifier with "@" is never compared as a number, since an address may
  // happen to contain ten digits.
  const name = identifier.toLowerCase()
  const digits = phoneDigits(identifier)
  const isNamed = (person: { email: string | null; phone: string | null; username?: string | null }) =>
    person.email === name ||
    (person.username ?? person.email?.split('@')[0])?.toLowerCase() === name ||
    (digits.length === 10 && !name.includes('@') && person.phone !== null && phoneDigits(person.phone) === digits)

  // A login of this institute comes first; operators are searched only if none matches.
  const login = world.staffLogins.where({ instituteId }).find(isNamed)
  const account = login ? world.accounts.get(login.userId) : world.accounts.where({ operator: true }).find(isNamed)
  // An unknown person and an institute that is not active give the same answer.
  if (!account || world.institutes.get(instituteId)?.status !== 'active')
    throw new Refusal(404, 'NOT_FOUND', 'No staff account matches this email or mobile at this institute.')
  // Operators need no membership, but their account must be active like everybody else's.
  const mayEnter = account.operator || world.memberships.where({ instituteId, userId: account.id, status: 'active' })[0]
  if (!mayEnter || account.status !== 'active') throw forbidden('This staff login is suspended or has ended.')
  return { account, login: login ?? null }
}

/**
 * The account id makes the subject independent of how the person was named: a code requested by
 * number can be verified by e-mail address. The purpose keeps grants apart, so one for a forgotten
 * PIN does not work for a sign-in.
 */
const subjectOf = (purpose: string, instituteId: string, { account }: Staff) =>
  `${purpose}:${instituteId}:${account.id}`

/**
 * The session is started for the account alone. The institute's id is only handed back to the
 * client in the answer.
 */
function tokensFor({ sessions }: Call, instituteId: string, { account, login }: Staff) {
  return sessions.start(account.id).then(({ access_token, refresh_token }) => ({
    access_token,
    refresh_token,
    institute_id: instituteId,
    display_name: login?.displayName ?? account.displayName,
  }))
}

/**
 * The password is checked before the PIN. An account without a PIN is refused here until one is
 * set, for example through recovery.
 */
async function checkSecrets({ account }: Staff, given: { password: string; pin: string }) {
  if (!(await isSecret(given.password, account.password))) throw invalid('Incorrect password.')
  if (!account.pin || !(await isSecret(given.pin, account.pin))) throw invalid('Incorrect PIN.')
}

/**
 * Routes that send a one-time code and exchange it for a grant: the first steps of a first sign-in and of a recovery.
 */
function codeSteps(api: Api, path: string, purpose: string) {
  api.open.post(`${path}/request-otp`, (call) => {
    const body = call.body({ ...identity, channel })
    const staff = findStaff(call.world, body.instituteId, body.identifier)
    // A login has contact data of its own, in which both fields may be null. The account's e-mail
    // address, which is never null, is therefore the last resort.
    const { email, phone } = staff.login ?? staff.account
    // Without an address for the chosen channel, use the other channel. Otherwise people without a phone number could
    // never sign in.
    const destination = (body.channel === 'mobile' ? (phone ?? email) : (email ?? phone)) ?? staff.account.email
    return call.world.oneTimeCodes.send(subjectOf(purpose, body.instituteId, staff), destination)
  })

  api.open.post(`${path}/verify-otp`, (call) => {
    const body = call.body({ ...identity, channel, otp: code })
    const subject = subjectOf(purpose, body.instituteId, findStaff(call.world, body.instituteId, body.identifier))
    // The result is not used, so a wrong code can stop the route only if `check` throws. The grant
    // must come after it.
    call.world.oneTimeCodes.check(subject, body.otp)
    return { grant: call.world.oneTimeCodes.grant(subject).grant }
  })
}

export function staffSignIn(api: Api) {
  api.open.get('/auth/staff/institutes', ({ world }) =>
    sortedBy(world.institutes.where({ status: 'active' }), ({ name }) => [name]).map((institute) => {
      const profile = world.settings.get(institute.id)?.settings.profile as { logo?: string } | undefined
      // Only an image data URL or an http(s) URL is passed on. Anything else, such as "logo.png"
      // or a missing profile, becomes null.
      const logoUrl = /^(data:image\/|https?:\/\/)/.test(profile?.logo ?? '') ? profile!.logo! : null
      return { id: institute.id, name: institute.name, code: institute.code, kind: KIND_NAMES[institute.kind], logoUrl }
    }),
  )

  api.open.post('/auth/staff/login-mode', (call) => {
    const { instituteId, identifier } = call.body(identity)
    const { account, login } = findStaff(call.world, instituteId, identifier)
    // Tells the client which route comes next: `verify-login` if a code is required, otherwise
    // `password-login`. Operators have no login and so never need a code.
    return { displayName: login?.displayName ?? account.displayName, requiresOtp: login?.needsCode ?? false }
  })

  codeSteps(api, '/auth/staff', 'login')

  api.open.post('/auth/staff/password-login', async (call) => {
    const body = call.body({ ...identity, password: asSent, pin: asSent })
    const staff = findStaff(call.world, body.instituteId, body.identifier)
    if (staff.login?.needsCode) throw conflict('The first sign-in needs a one-time code.')
    await checkSecrets(staff, body)
    return tokensFor(call, body.instituteId, staff)
  })

  api.open.post('/auth/staff/verify-login', async (call) => {
    const grants = { mobileOtpGrant: optional(grant), emailOtpGrant: optional(grant) }
    const body = call.body({ ...identity, ...grants, password: asSent, pin: asSent })
    const staff = findStaff(call.world, body.instituteId, body.identifier)
    // One grant is enough. If both are sent, only the mobile one is examined, even when it does
    // not hold.
    const given = body.mobileOtpGrant ?? body.emailOtpGrant
    if (!given || !call.world.oneTimeCodes.holds(subjectOf('login', body.instituteId, staff), given))
      throw invalid('Incorrect or expired code.')
    await checkSecrets(staff, body)
    // Cleared only after grant, password and PIN have all passed, so a failed attempt leaves the
    // code required.
    if (staff.login) call.world.staffLogins.change(staff.login.id, { needsCode: false })
    return tokensFor(call, body.instituteId, staff)
  })
}

export function recovery(api: Api) {
  const proof = { ...identity, mobileOtpGrant: grant, emailOtpGrant: optional(grant) }
  // Each route accepts only its own new secret: the other one counts as an unknown field and is
  // refused.
  const secrets = [
    { name: 'password', read: (call: Call) => call.body({ newPassword }, '', proof).newPassword },
    { name: 'pin', read: (call: Call) => call.body({ newPin }, '', proof).newPin },
  ]
  for (const { name, read } of secrets) {
    const path = `/auth/staff/forgot-${name}`
    // The path doubles as the purpose, which separates the grants of the two recoveries from each
    // other and from those of the sign-in.
    codeSteps(api, path, path)

    api.open.post(`${path}/complete`, (call) => {
      // The first reading lets both new secrets through unchecked, since they are read separately.
      // The right one is validated only once the grant has been found to hold.
      const body = call.body(proof, '', { newPassword, newPin })
      const staff = findStaff(call.world, body.instituteId, body.identifier)
      if (!call.world.oneTimeCodes.holds(subjectOf(path, body.instituteId, staff), body.mobileOtpGrant))
        throw invalid('Incorrect or expired code.')
      // `name` selects the account's field, `password` or `pin`. `read` throws on an unsuitable
      // value before anything is changed. The secret belongs to the account, so the new one
      // applies at all of the person's institutes.
      call.world.accounts.change(staff.account.id, { [name]: hashSecret(read(call)) })
      // The one-time code has already proved the person's identity, so the next sign-in does not ask for another one.
      if (staff.login) call.world.staffLogins.change(staff.login.id, { needsCode: false })
      // An empty object is answered as data; returning nothing would send a 204.
      return {}
    })
  }
}
