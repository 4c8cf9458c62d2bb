/*
 * Takes a new institute's application from the first one-time code to an operator's decision. The
 * applicant proves a mobile number through two open routes, then registers, which saves an account
 * and a pending registration and so gives the applicant a way to sign in before any institute
 * exists. Approval opens the institute and makes the applicant its principal; a rejected
 * application can be resubmitted and is then pending again. The steps are linked through the
 * one-time code subjects, built from e-mail address and number, and through the registration's
 * status.
 */
import type { InstituteRegistration, InstituteRegistrationPayload } from '../../src/core/auth/registration.ts'
import type { Api, Call } from '../kit/api.ts'
import { checked, email, nullable, oneOf, optional, phoneDigits, secret, text } from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { conflict, invalid, notFound } from '../kit/refusal.ts'
import { hashSecret, isSecret } from '../kit/secrets.ts'
import { now } from '../kit/time.ts'
import type { World } from '../world.ts'
import { isCodeTaken, openInstitute } from './institutes.ts'
import { newPassword } from './staffSignIn.ts'

/**
 * The names inside stay in camelCase, and the value is passed on as sent, extra fields included.
 * Trimming and lower-casing by the fields therefore count for the checks only. An institute code
 * has 3 to 32 characters: one letter or digit, then 2 to 31 more characters.
 */
const payload = checked({
  instituteName: text({ max: 200 }),
  instituteCode: optional(text({ form: /^[A-Za-z0-9][A-Za-z0-9_-]{2,31}$/ })),
  principalName: text({ max: 200 }),
  principalEmail: email,
  principalMobile: text(),
  username: text({ form: /^[a-z0-9._-]{3,64}$/ }),
  logoPreview: optional(text({ max: 2_800_000, form: /^data:image\// })),
})

const codeSubject = (address: string) => `signup:${address.toLowerCase()}`
/**
 * Ties a grant to both address and number. Only the last ten digits count, so "+91 90000 01234"
 * and "9000001234" give the same subject, while another number gives one for which no grant is
 * held.
 */
const numberSubject = (address: string, phone: string) => `${codeSubject(address)}:${phoneDigits(phone)}`

/**
 * Throws if the institute code is taken. Codes of pending applications count as taken too, so that one code cannot be
 * approved twice.
 */
function checkInstituteCode(world: World, code: string | undefined, ownId?: string) {
  // Without a code there is nothing to compare: `freeCode` derives one at approval.
  if (!code) return
  // Codes are compared without regard to case, so "Abc-1" blocks "ABC-1". `ownId` leaves out the
  // caller's own pending registration, which would otherwise block a resubmission that keeps its
  // code.
  const applied = world.registrations
    .where({ status: 'pending' })
    .some(({ id, payload: other }) => id !== ownId && other.instituteCode?.toLowerCase() === code.toLowerCase())
  if (applied || isCodeTaken(world, code)) throw conflict('This institute code is already taken.')
}

async function register(call: Call) {
  const { world } = call
  const body = call.body({
    applicantName: text({ max: 200 }),
    email,
    password: newPassword,
    phone: nullable(text()),
    pin: optional(secret(/^\d{6}$/, 'must have six digits')),
    payload,
  })
  const account = world.accounts.all().find((candidate) => candidate.email === body.email)
  // This comes before the check of the mobile number, so a retry is answered without looking at
  // the grant again. An account whose registration is no longer pending always ends in the
  // conflict, even with the right password.
  if (account) {
    // With the same password, this is a retry of a registration whose response was lost.
    const [pending] = world.registrations.where({ applicantUserId: account.id, status: 'pending' })
    if (pending && (await isSecret(body.password, account.password))) return pending
    throw conflict('An account with this e-mail address already exists.')
  }
  // The field accepts null for the phone, but registering does not. The number must be the one
  // that was verified together with this same e-mail address.
  if (!body.phone || !world.oneTimeCodes.holds(numberSubject(body.email, body.phone)))
    throw invalid('The mobile number has not been verified.')
  // Must run before the account is saved. If it threw afterwards, the account would remain without
  // a registration, and each further attempt would fail because the address exists.
  checkInstituteCode(world, body.payload.instituteCode)

  const secrets = { password: hashSecret(body.password), pin: body.pin ? hashSecret(body.pin) : null }
  const { applicantName, phone } = body
  const { id: applicantUserId } = world.accounts.save({
    id: newId(),
    email: body.email,
    displayName: applicantName,
    phone,
    avatarUrl: null,
    status: 'active',
    operator: false,
    ...secrets,
  })
  const review = { status: 'pending' as const, instituteId: null, reviewedAt: null, rejectionReason: null }
  const applicant = { applicantUserId, applicantName, phone }
  return world.registrations.save({ id: newId(), ...applicant, ...review, createdAt: now(), payload: body.payload })
}

/**
 * Takes the last of the caller's registrations in the table's order, and throws if there is none.
 */
function ownRegistration({ world, caller }: Call): InstituteRegistration {
  const registration = world.registrations.where({ applicantUserId: caller.id }).at(-1)
  if (!registration) throw notFound('A registration of yours')
  return registration
}

export function registrations(api: Api) {
  api.open.post('/auth/signup/request-otp', (call) => {
    const body = call.body({ subjectKey: email, channel: oneOf('mobile'), destination: text() })
    // `phoneDigits` returns at most ten digits, so a shorter result means that the number itself
    // has too few. The destination is passed on as typed, with its country code if it has one.
    if (phoneDigits(body.destination).length < 10) throw invalid({ destination: 'needs ten digits' })
    return call.world.oneTimeCodes.send(codeSubject(body.subjectKey), body.destination)
  })

  // The client does not repeat the number here. It comes from the check of the code, so the grant
  // covers the number that belongs to that code and not one that the client claims.
  api.open.post('/auth/signup/verify-otp', (call) => {
    const body = call.body({ subjectKey: email, channel: oneOf('mobile'), otp: text() })
    const phone = call.world.oneTimeCodes.check(codeSubject(body.subjectKey), body.otp)
    return call.world.oneTimeCodes.grant(numberSubject(body.subjectKey, phone))
  })

  api.open.post('/registrations', register)
  api.get('/registrations/me', ownRegistration)

  // Works for pending and rejected registrations alike. A missing `applicantName` is left out of
  // `body` and keeps its old value, whereas `phone` must be sent, if only as null. The review
  // fields are reset, so an earlier rejection reason disappears.
  api.post('/registrations/me/resubmit', (call) => {
    const registration = ownRegistration(call)
    const body = call.body({ applicantName: optional(text({ max: 200 })), phone: nullable(text()), payload })
    if (registration.status === 'approved') throw conflict('This registration is already approved.')
    checkInstituteCode(call.world, body.payload.instituteCode, registration.id)
    const review = { status: 'pending' as const, reviewedAt: null, rejectionReason: null }
    return call.world.registrations.change(registration.id, { ...body, ...review })
  })
}

/**
 * Keeps the requested code, or derives one from the name: "St. Mary's School" becomes
 * "ST-MARY-S-SCHOOL", and if that is taken, "ST-MARY-S-SCHOOL-2", then "-3" and so on.
 */
function freeCode(world: World, { instituteCode, instituteName }: InstituteRegistrationPayload): string {
  if (instituteCode) return instituteCode
  const stem = instituteName.toUpperCase().replace(/[^A-Z0-9]+/g, '-')
  let code = stem
  for (let count = 2; isCodeTaken(world, code); count++) code = `${stem}-${count}`
  return code
}

/** Approves a registration, as the platform's operators do: the applicant becomes principal of a new institute. */
export function approveRegistration(world: World, registration: InstituteRegistration): InstituteRegistration {
  // Approving twice returns the same registration and opens no second institute. A rejected one
  // has to be resubmitted first.
  if (registration.status === 'approved') return registration
  if (registration.status === 'rejected') throw conflict('This registration was rejected.')
  const { payload: applied, applicantUserId: userId, applicantName: displayName } = registration
  const code = freeCode(world, applied)
  const institute = openInstitute(world, { name: applied.instituteName, code, kind: 'school', status: 'active' })
  const account = world.accounts.get(userId)!
  const place = { instituteId: institute.id, userId }
  const time = now()
  const membership = { status: 'active' as const, roles: ['principal'], createdAt: time, updatedAt: time }
  world.memberships.save({ id: newId(), ...place, ...membership })
  // The login needs the institute's id and its `principal_root` role, so the institute must be
  // opened before; without that role, reading `id` would throw. With `needsCode` false, the
  // principal signs in with password and PIN straight away, as the number was verified at
  // registration.
  world.staffLogins.save({
    id: newId(),
    ...place,
    displayName,
    email: account.email,
    phone: registration.phone,
    username: applied.username,
    needsCode: false,
    accessRoleId: world.accessRoles.where({ instituteId: institute.id, systemKey: 'principal_root' })[0]!.id,
    linkedTeacherId: null,
    linkedStaffId: null,
    assignedSectionKeys: [],
  })
  return world.registrations.change(registration.id, {
    status: 'approved',
    instituteId: institute.id,
    reviewedAt: time,
  })
}

/**
 * Rejecting twice keeps the first reason and time. An approved registration cannot be rejected,
 * because its institute, membership and login already exist.
 */
export function rejectRegistration(world: World, registration: InstituteRegistration, reason: string | null) {
  if (registration.status === 'rejected') return registration
  if (registration.status === 'approved') throw conflict('This registration is already approved.')
  return world.registrations.change(registration.id, { status: 'rejected', reviewedAt: now(), rejectionReason: reason })
}
