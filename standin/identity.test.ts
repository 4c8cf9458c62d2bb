/*
 * Tests registration, staff login, access roles and the handling of bad requests by sending real
 * requests to a running service. The tests share one service and its data, so they see what
 * earlier ones left behind, and the last one even depends on it. Most tests sign in as a member of
 * staff, while some requests go out without a login. Special development requests approve a
 * registration, plan faults and list past requests.
 */
import { expect, test } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { startStandin } from './testing.ts'

const { as, open, dev, service } = startStandin()
const { instituteId } = NEEMGROVE

test('an applicant registers, waits, is approved and enters a new institute as its principal', async () => {
  const applicant = { email: 'nila.rao@redhill.example', password: 'eight or more', pin: '123456' }
  const person = { applicant_name: 'Nila Rao', phone: '+91 98450 12345', ...applicant }
  // Kept as its own object, because the registration refers to it and the code of the institute is
  // changed later. It first asks for a code that is already in use.
  const payload = {
    instituteName: 'Red Hill School',
    instituteCode: 'neemgrove',
    principalName: 'Nila Rao',
    principalEmail: applicant.email,
    principalMobile: '9845012345',
    username: 'nila.rao',
  }
  const registration = { ...person, payload }
  // The phone number is not confirmed yet. The same body gets a different answer below, once the
  // code has been verified.
  expect(await open.post('/registrations', registration)).toMatchObject({ status: 400 })

  const subject = { subject_key: applicant.email, channel: 'mobile' }
  // The number is written without the country code here and with it in the registration, so both
  // forms must count as the same phone.
  const sent = await open.post('/auth/signup/request-otp', { ...subject, destination: '98450 12345' })
  await open.post('/auth/signup/verify-otp', { ...subject, otp: sent.data.devOtp })
  const taken = { status: 409, error: { message: 'This institute code is already taken.' } }
  expect(await open.post('/registrations', registration)).toMatchObject(taken)
  // Changes the shared payload, so the comparison with payload below also expects the new code.
  registration.payload.instituteCode = 'RED-HILL'
  const register = () => open.post('/registrations', registration)
  // Two equal registrations at the same time must end in one record, so both answers carry the
  // same id.
  const [{ data: first }, again] = await Promise.all([register(), register()])
  expect(first).toMatchObject({ status: 'pending', payload })
  expect(again.data.id).toBe(first.id)

  // The applicant can sign in before the approval, but belongs to no institute yet. The same
  // client is used afterwards and sees the new institute without another login.
  const nila = await as(applicant.email, applicant.password)
  expect((await nila.get('/me')).data.institutes).toEqual([])
  await dev('POST', `/registrations/${first.id}/approve`)
  const { instituteId: opened } = (await nila.get('/registrations/me')).data
  expect((await nila.get('/me')).data.institutes).toMatchObject([
    { instituteId: opened, status: 'active', roles: ['principal'] },
  ])
  expect((await nila.get(`/me/access/permissions?institute_id=${opened}`)).data.instituteWide).toBe(true)
  // The password and PIN from the registration also work for the staff login of the new institute,
  // with the mobile number as the name.
  const login = {
    institute_id: opened,
    identifier: '9845012345',
    password: applicant.password,
    pin: applicant.pin,
  }
  expect(await open.post('/auth/staff/password-login', login)).toMatchObject({ status: 200 })
})

test('a holder of an access role can do what its pages allow, from the next request on', async () => {
  const vidya = await as('vidya.hegde')
  const query = `?institute_id=${instituteId}`
  // The role starts with read access to one page. The steps below raise it to full access and
  // watch what the holder may do.
  const { data: role } = await vidya.post('/access-roles', {
    institute_id: instituteId,
    name: 'Clerk',
    scope: '',
    description: null,
    permissions: { '/permissions': 'read' },
  })
  const holder = {
    institute_id: instituteId,
    access_role_id: role.id,
    display_name: 'Gita Sen',
    email: null,
    phone: '9811122233',
    username: 'gita.sen',
    password: 'eight or more',
    pin: '4321',
    linked_teacher_id: null,
    linked_staff_id: null,
    assigned_section_keys: [],
  }
  const create = () => vidya.post('/access-assignees', holder)
  // Both requests ask for the same username at once, and exactly one may succeed.
  const answers = await Promise.all([create(), create()])
  // Either request may arrive first.
  const [made, refused] = answers.sort((a, b) => a.status - b.status)
  const gita = made?.data
  expect(refused).toMatchObject({ status: 409 })
  expect(gita).toMatchObject({ email: null, hasPin: true, accessRoleName: 'Clerk', membershipStatus: 'active' })
  // Another username does not help, as the rest of the body, with its phone number, is the same as
  // before.
  expect(await vidya.post('/access-assignees', { ...holder, username: 'gita' })).toMatchObject({ status: 409 })

  const login = { institute_id: instituteId, identifier: 'gita.sen' }
  // The login takes three steps: request a code, exchange it for a grant, and send the grant
  // together with password and PIN. Each step names the institute and the user again.
  const sent = await open.post('/auth/staff/request-otp', { ...login, channel: 'mobile' })
  const proof = { ...login, channel: 'mobile', otp: sent.data.devOtp }
  const { grant } = (await open.post('/auth/staff/verify-otp', proof)).data
  const secrets = { password: holder.password, pin: holder.pin, mobile_otp_grant: grant }
  const tokens = (await open.post('/auth/staff/verify-login', { ...login, ...secrets })).data
  // This token stays the same until the end of the test. All later changes in the answers
  // therefore come from the stored role and membership, not from a new login.
  const client = as.token(tokens.access_token)

  // A function, so that the same change can be tried with read access, where it gets a 403, and
  // again with full access.
  const rename = () => client.patch(`/access-roles/${role.id}`, { name: 'Senior clerk' })
  expect(await client.get(`/access-roles${query}`)).toMatchObject({ status: 200 })
  expect(await rename()).toMatchObject({ status: 403 })
  await vidya.patch(`/access-roles/${role.id}`, { permissions: { '/permissions': 'full' } })
  expect(await rename()).toMatchObject({ status: 200, data: { name: 'Senior clerk' } })

  // A suspended holder loses even the read access, though the token has not changed.
  await vidya.patch(`/access-assignees/${gita.id}`, { membership_status: 'suspended' })
  expect(await client.get(`/access-roles${query}`)).toMatchObject({ status: 403 })
  expect(await vidya.delete(`/access-roles/${role.id}?remove_assignees=true`)).toMatchObject({ status: 204 })
  // Deleting the role a second time gives the same answer, so a repeated request does no harm.
  expect(await vidya.delete(`/access-roles/${role.id}?remove_assignees=true`)).toMatchObject({ status: 204 })
  // The parameter remove_assignees takes the holders away together with the role.
  expect((await vidya.get(`/access-assignees${query}`)).data).not.toContainEqual(
    expect.objectContaining({ id: gita.id }),
  )
})

test('an institute cannot take over the account of somebody who also works elsewhere', async () => {
  const vidya = await as('vidya.hegde')
  // Any role will do here, because the refusal concerns the account and not the role. The list
  // must hold at least one.
  const [role] = (await vidya.get(`/access-roles?institute_id=${instituteId}`)).data
  const answer = await vidya.post('/access-assignees', {
    institute_id: instituteId,
    access_role_id: role.id,
    display_name: 'Anita Sen',
    email: 'anita.sen@platform.example',
    phone: null,
    username: 'anita',
    password: 'mine from now on',
    pin: '1234',
  })
  expect(answer).toMatchObject({ status: 409 })
})

test.each([
  ['/students', 'limit'],
  ['/analytics/series', 'range'],
  ['/transport/daily-exceptions', 'date'],
  ['/photos/signed-url?kind=student', 'id'],
])('a request for %s without its %s is refused by that name', async (path, missing) => {
  const vidya = await as('vidya.hegde')
  // A path that already has a query gets the institute after an ampersand, otherwise after a
  // question mark. Apart from the named parameter, the photo request therefore has both its kind
  // and its institute.
  const answer = await vidya.get(`${path}${path.includes('?') ? '&' : '?'}institute_id=${instituteId}`)
  // The name of the parameter is used as the key, so an error about some other field would not
  // pass.
  expect(answer).toMatchObject({ status: 400, error: { details: { [missing]: expect.any(String) } } })
})

test('unknown fields are refused, also by requests that take no fields', async () => {
  const vidya = await as('vidya.hegde')
  // Read directly from the data of the service, which saves a request for a valid id.
  const [teacher] = service.world.teachers.where({ instituteId })
  const refusal = { status: 400, error: { details: { fone: 'is unknown' } } }
  // The first request takes fields and the second takes none, yet both must name the unknown
  // field.
  for (const [method, path] of [
    ['PATCH', `/teachers/${teacher!.id}`],
    ['POST', `/teachers/${teacher!.id}/reset-credentials`],
  ] as const) {
    expect(await vidya.send(method, path, { fone: '9811122233' })).toMatchObject(refusal)
  }
})

test('data shared by all institutes is open to users who may see its page in one of them', async () => {
  // The request names no institute, so the answer depends on the user alone.
  expect(await (await as('vidya.hegde')).get('/roles')).toMatchObject({ status: 200 })
  expect(await (await as('sunil.pillai')).get('/roles')).toMatchObject({ status: 403 })
})

test('a body that is not an object gets a 400', async () => {
  const vidya = await as('vidya.hegde')
  // An array counts as an object in JavaScript, so it needs a check of its own. The second request
  // has no body at all.
  expect(await open.post('/auth/staff/login-mode', [])).toMatchObject({ status: 400 })
  expect(await vidya.post('/access-roles')).toMatchObject({ status: 400 })
})

test('faults answer once, and the notes of requests hold no secrets', async () => {
  // Splits the path from the rest, because the path is used again for the second fault and for the
  // final check.
  const { path, ...fault } = { path: '/api/v1/auth/staff/institutes', status: 503, message: 'Closed for a moment.' }
  await dev('POST', '/faults', { path, ...fault })
  expect(await open.get('/auth/staff/institutes')).toMatchObject({ status: 503, error: { message: fault.message } })
  // The planned fault is used up by the first request, so the same request now succeeds.
  expect(await open.get('/auth/staff/institutes')).toMatchObject({ status: 200 })
  await dev('POST', '/faults', { path, drop: true })
  // A dropped connection gives no answer, and fetch reports that as a TypeError rather than as a
  // status.
  await expect(open.get('/auth/staff/institutes')).rejects.toThrow(TypeError)
  const { data } = await dev('GET', '/requests')
  // This is the password sent by the first two tests, so the check means something only when they
  // have run before on the same service.
  expect(JSON.stringify(data)).not.toContain('eight or more')
  // The dropped request is noted as well, with status 0 because no answer was sent. It is still
  // the last entry, so the development requests after it do not appear in the list.
  expect(data.at(-1)).toMatchObject({ method: 'GET', path, status: 0 })
})
