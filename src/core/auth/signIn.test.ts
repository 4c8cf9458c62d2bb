import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testSecrets as secrets, startStandin } from '../../../standin/testing.ts'
import { FakeStorage } from '../testing/fakeStorage.ts'

const origin = 'http://school.test'
const HOSTED_SESSION = 'tavrin.admin.supabase.auth.v1'
const standin = startStandin()
let isConnected: boolean

beforeEach(async () => {
  isConnected = true
  vi.stubGlobal('localStorage', new FakeStorage())
  vi.stubGlobal('sessionStorage', new FakeStorage())
  const location = { origin, href: `${origin}/`, pathname: '/', search: '', hash: '' }
  vi.stubGlobal('location', location)
  vi.stubGlobal('window', Object.assign(new EventTarget(), { location }))
  // The hosted client uses local storage only if there is a `document`.
  vi.stubGlobal('document', Object.assign(new EventTarget(), { visibilityState: 'visible' }))
  // The hosted sign-in checks its session every 30 s, even after this test file has ended.
  vi.stubGlobal('setInterval', () => 0)
  // The hosted sign-in warns about a second client, which each new page of a test creates.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (input: RequestInfo | URL, init?: RequestInit) => {
    if (!isConnected) throw new TypeError('Failed to fetch')
    return standin.fetch(new Request(input, init))
  })
  await control('POST', '/dev/reset')
})

// The next test file must not share the modules loaded here.
afterAll(() => void vi.resetModules())
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

async function control(method: string, path: string, body?: unknown) {
  const headers = { 'Content-Type': 'application/json' }
  const response = await standin.fetch(new Request(origin + path, { method, headers, body: JSON.stringify(body) }))
  return response.status === 204 ? null : (await response.json()).data
}

/** Starts the application again with the data stored on the device. */
async function openPage() {
  vi.resetModules()
  const auth = await import('./authState.ts')
  const { getAuthState } = await import('./authStore.ts')
  const { getAdminApiClient, setUnauthorizedHandler } = await import('../api/admin.ts')
  setUnauthorizedHandler(auth.endRefusedSession)
  const atFirst = getAuthState()
  await auth.restoreSession()
  const rest = { ...(await import('./signedInUser.ts')), ...(await import('../access/permissions.ts')) }
  return { ...auth, ...rest, getAuthState, atFirst, client: getAdminApiClient() }
}

type Page = Awaited<ReturnType<typeof openPage>>

async function signInAs(page: Page, identifier: string) {
  const institutes = await control('GET', '/api/v1/auth/staff/institutes')
  const { id: instituteId } = institutes.find(({ code }: { code: string }) => code === 'NEEMGROVE')
  await page.signInWithStaffPassword({ instituteId, identifier, ...secrets })
  return page.getAuthState()
}

const keptOnDevice = () =>
  [localStorage, sessionStorage].flatMap((storage) => [...(storage as unknown as FakeStorage).entries.keys()])

test('staff sign in, and are still signed in after a reload without network', async () => {
  const page = await openPage()
  expect(page.getAuthState()).toMatchObject({ status: 'unauthenticated', user: null })
  const signedIn = await signInAs(page, 'ravi.das')
  expect(signedIn).toMatchObject({
    status: 'authenticated',
    user: { name: 'Ravi Das', initials: 'RD', instituteName: 'Neemgrove School', isVerified: true },
  })

  isConnected = false
  const reloaded = await openPage()
  expect(reloaded.atFirst).toMatchObject({ status: 'authenticated', user: { name: 'Ravi Das' } })
  expect(reloaded.getAuthState().status).toBe('authenticated')
  expect(reloaded.getApiRolePermission('/student-attendance/10::A')).toBe('full')
  expect(reloaded.getApiRolePermission('/fees')).toBe('none')
})

test.each([
  ['without access', 'leela.paul', 'This account does not have active Tavrin Admin access.'],
  ['that has a PIN as well', 'arjun.menon', 'This account already has an institute.'],
])('an account %s is refused, and leaves no trace in the sign-in that follows', async (_, name, refusal) => {
  const page = await openPage()
  await expect(page.signIn(`${name}@neemgrove.example`, secrets.password)).rejects.toThrow(refusal)
  expect(page.getAuthState().status).toBe('unauthenticated')
  expect(keptOnDevice()).toEqual([])

  expect(await signInAs(page, 'vidya.hegde')).toMatchObject({ user: { name: 'Vidya Hegde' }, error: null })
})

test('a user whose access has ended is signed out at the next start', async () => {
  const page = await openPage()
  const { user } = await signInAs(page, 'vidya.hegde')
  const query = `institute_id=${user?.instituteId}&user_id=${user?.id}`
  const [membership] = await page.client.get<{ id: string }[]>(`/api/v1/memberships?${query}`)
  await page.client.patch(`/api/v1/memberships/${membership?.id}`, { status: 'ended' })
  const state = (await openPage()).getAuthState()
  expect(state).toMatchObject({
    status: 'unauthenticated',
    error: 'This account does not have active Tavrin Admin access.',
  })
  expect(keptOnDevice()).toEqual([])
})

test.each([
  ['/api/v1/me', 'The service failed.'],
  ['/auth/v1/user', 'The sign-in service did not answer.'],
])('a sign-in that breaks off after the password, at %s, leaves no session', async (path, reason) => {
  const page = await openPage()
  await control('POST', '/dev/faults', { path, status: 503, times: 9 })
  await expect(signInAs(page, 'vidya.hegde')).rejects.toThrow(reason)
  await control('DELETE', '/dev/faults')
  expect((await openPage()).getAuthState().status).toBe('unauthenticated')
})

test('a failed sign-in says so when the browser cannot store the session', async () => {
  const page = await openPage()
  ;(localStorage as unknown as FakeStorage).capacity = 0
  await expect(signInAs(page, 'vidya.hegde')).rejects.toThrow('This browser could not keep you signed in.')
})

test('rights that could not be read are known once the user comes back to the window', async () => {
  const page = await openPage()
  await control('POST', '/dev/faults', { path: '/api/v1/me/access/permissions', status: 500, times: 9 })
  expect((await signInAs(page, 'ravi.das')).user?.accessRoleId).toBeUndefined()
  await control('DELETE', '/dev/faults')
  page.refreshRights()
  await expect.poll(() => page.getAuthState().user?.accessRoleId).toBeDefined()
  expect(page.getApiRolePermission('/fees')).toBe('none')
})

test('a changed name does not move a window to another window’s institute', async () => {
  const page = await openPage()
  const { user } = await signInAs(page, 'vidya.hegde')
  const stored = () => JSON.parse(localStorage.getItem('tv_admin_session_v1')!)
  localStorage.setItem('tv_admin_session_v1', JSON.stringify({ ...stored(), instituteId: 'another' }))
  page.patchAuthenticatedUser({ ...user!, name: 'Vidya K. Hegde' })
  expect(page.getAuthState().user).toEqual({ ...user, name: 'Vidya K. Hegde' })
  expect(stored()).toMatchObject({ name: 'Vidya K. Hegde', instituteId: 'another' })
})

test('an applicant waits over a reload and enters once approved', async () => {
  const page = await openPage()
  const email = 'Nisha.Rao@banyan.example'
  const phone = '9876543210'
  const subject = { subject_key: email.toLowerCase(), channel: 'mobile' }
  const { devOtp: otp } = await control('POST', '/api/v1/auth/signup/request-otp', { ...subject, destination: phone })
  await control('POST', '/api/v1/auth/signup/verify-otp', { ...subject, otp })
  await page.signUp({
    fullName: 'Nisha Rao',
    email,
    phone,
    password: secrets.password,
    securityPin: '260726',
    registrationPayload: {
      instituteName: 'Banyan School',
      principalName: 'Nisha Rao',
      principalEmail: email.toLowerCase(),
      principalMobile: phone,
      username: 'nisha.rao',
    },
  })
  const waiting = { status: 'authenticated', user: { name: 'Nisha Rao', isVerified: false, instituteId: '' } }
  expect(page.getAuthState()).toMatchObject(waiting)

  const reloaded = await openPage()
  expect(reloaded.getAuthState()).toMatchObject(waiting)
  const { getRegistrationSyncState } = await import('./registrationState.ts')
  const { getRegistrationGate } = await import('./registrationGate.ts')
  expect(getRegistrationGate(reloaded.getAuthState().user)).toEqual({ kind: 'pending' })

  await control('POST', `/dev/registrations/${getRegistrationSyncState().snapshot?.id}/approve`)
  expect((await openPage()).getAuthState().user).toMatchObject({ instituteName: 'Banyan School', isVerified: true })
})

test('a change of institute brings the role held there, and stays after a reload', async () => {
  const page = await openPage()
  const { user } = await signInAs(page, 'arjun.menon')
  const institutes = await page.client.get<{ id: string; name: string }[]>('/api/v1/institutes')
  const other = institutes.find(({ id }) => id !== user?.instituteId)!
  const { writeActiveInstituteId } = await import('../institute/activeInstitute.ts')
  writeActiveInstituteId(other.id)
  page.applyApiActiveInstitute(other.id, other.name)
  await expect.poll(() => page.getApiAccessState().instituteId).toBe(other.id)
  expect(page.getAuthState().user).toMatchObject({ instituteName: other.name, title: 'institute admin' })
  expect((await openPage()).getAuthState().user?.instituteId).toBe(other.id)
})

test.each([
  ['with the service', true],
  ['without network', false],
])('signing out %s leaves nothing of the user but the changes that wait for a return', async (_, connected) => {
  const page = await openPage()
  await signInAs(page, 'vidya.hegde')
  const staying = ['tavrin.offline-write.v1.7', 'tavrin.text-scale.v1', 'velmora-theme']
  const going = [
    'tavrin.admin.audit-log.v1',
    'tavrin.admin.setup-core-complete.v1:7',
    'tavrin.shared.instituteProfile.v1',
  ]
  for (const key of [...staying, ...going]) localStorage.setItem(key, '{}')
  isConnected = connected
  await page.signOut()
  expect(page.getAuthState()).toEqual({ status: 'unauthenticated', user: null, error: null })
  await expect.poll(() => keptOnDevice().toSorted()).toEqual(staying)
  isConnected = true
  expect((await openPage()).getAuthState().status).toBe('unauthenticated')
})

test('a request refused during a sign-out does not choose the next user’s first page', async () => {
  const page = await openPage()
  await signInAs(page, 'ravi.das')
  Object.assign(window.location, { pathname: '/students', search: '?q=Asha' })
  const leaving = page.signOut()
  await expect(page.client.get('/api/v1/students')).rejects.toMatchObject({ status: 401 })
  await leaving
  const { getLandingPage } = await import('./landingPage.ts')
  expect(getLandingPage()).toBe('/')
  expect(page.getAuthState().error).toBeNull()
})

test.each([
  ['ravi.das', '/students?q=Asha'],
  ['kavita.joshi', '/'],
])('after the end of a session, %s goes on at %s', async (identifier, landing) => {
  const page = await openPage()
  await signInAs(page, 'ravi.das')
  Object.assign(window.location, { pathname: '/students', search: '?q=Asha' })
  page.endRefusedSession()
  await expect.poll(() => page.getAuthState().user).toBeNull()
  await signInAs(page, identifier)
  const { getLandingPage } = await import('./landingPage.ts')
  expect(getLandingPage()).toBe(landing)
})

async function countSignOuts() {
  const requests: { path: string }[] = await control('GET', '/dev/requests')
  return requests.filter(({ path }) => path.startsWith('/auth/v1/logout')).length
}

test('a user who closes the page right after signing out stays signed out, also with a session that has run out', async () => {
  const page = await openPage()
  await signInAs(page, 'vidya.hegde')
  const stored = JSON.parse(localStorage.getItem(HOSTED_SESSION)!)
  localStorage.setItem(HOSTED_SESSION, JSON.stringify({ ...stored, expires_at: 1 }))
  const earlier = await countSignOuts()
  const leaving = page.signOut()
  expect(localStorage.getItem(HOSTED_SESSION)).toBeNull()
  await leaving
  await expect.poll(async () => (await countSignOuts()) - earlier).toBe(1)
})

test('requests refused together end the session once, and not the next one', async () => {
  const page = await openPage()
  await signInAs(page, 'vidya.hegde')
  await control('POST', '/dev/faults', { path: '/api/v1/students', status: 401, times: 6 })
  await control('POST', '/dev/faults', { path: '/api/v1/notifications/device-tokens', delay_ms: 100 })
  const earlier = await countSignOuts()
  const reads = [1, 2, 3].map(() => page.client.get('/api/v1/students'))
  await Promise.allSettled(reads)

  expect(await signInAs(page, 'kavita.joshi')).toMatchObject({ user: { name: 'Kavita Joshi' } })
  expect((await countSignOuts()) - earlier).toBe(1)
  expect((await openPage()).getAuthState()).toMatchObject({ status: 'authenticated', user: { name: 'Kavita Joshi' } })
})
