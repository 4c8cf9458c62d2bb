/*
 * Checks two ways to sign in: the Supabase auth client with its sessions, and the staff routes
 * with one-time code, password and PIN. Both run against one shared server, and the tokens of the
 * staff routes are also handed to the auth client. A first sign-in changes the account for good,
 * so Joseph Mathew can go through it only once in this file.
 */
import { AuthClient } from '@supabase/auth-js'
import { expect, test } from 'vitest'
import { testSecrets as secrets, startStandin } from './testing.ts'

const { fetch: answer, open, as } = startStandin()

function hostedClient() {
  // Each client has its own storage and knows nothing of the others' sessions, like a separate
  // browser.
  const stored = new Map<string, string>()
  const storage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
    removeItem: (key: string) => void stored.delete(key),
  }
  // The session is kept in the storage so that later calls find it. Automatic refreshing is off,
  // because the test itself decides when a token is used up.
  return new AuthClient({
    url: 'http://standin/auth/v1',
    headers: { apikey: 'key' },
    storage,
    persistSession: true,
    autoRefreshToken: false,
    detectSessionInUrl: false,
    // Passes requests straight to the server's handler, so the host name in the URL is never
    // looked up.
    fetch: (input, init) => answer(new Request(input as string, init)),
  })
}

async function instituteNamed(name: string): Promise<string> {
  const { data } = await open.get('/auth/staff/institutes')
  return data.find((institute: { name: string }) => institute.name === name).id
}

test('the hosted client signs in, refreshes and signs out', async () => {
  const auth = hostedClient()
  const email = 'vidya.hegde@neemgrove.example'
  const wrong = await auth.signInWithPassword({ email, password: 'x' })
  expect(wrong.error).toMatchObject({ status: 400, code: 'invalid_credentials' })
  const first = (await auth.signInWithPassword({ email, password: secrets.password })).data.session!
  const second = (await auth.refreshSession()).data.session!
  expect(second.refresh_token).not.toBe(first.refresh_token)

  // Another tab may still send the old token for a moment. Both tabs must then continue the same session.
  const otherTab = (await hostedClient().refreshSession({ refresh_token: first.refresh_token })).data.session!
  // Using the newer token shows that the other tab has moved on. From then on the first token is
  // no longer accepted.
  await hostedClient().refreshSession({ refresh_token: otherTab.refresh_token })
  const stale = await hostedClient().refreshSession({ refresh_token: first.refresh_token })
  expect(stale.error).toMatchObject({ status: 400, code: 'refresh_token_already_used' })

  expect((await auth.signOut()).error).toBeNull()
  const ended = await hostedClient().refreshSession({ refresh_token: second.refresh_token })
  // The code differs from the one above: this token was not replaced by a newer one, its session
  // is gone.
  expect(ended.error).toMatchObject({ status: 400, code: 'refresh_token_not_found' })
  await auth.signInWithPassword({ email, password: secrets.password })
  expect((await auth.refreshSession()).error).toBeNull()
})

test('a first staff sign-in needs a one-time code, and only the first', async () => {
  // The spaces and capitals are intended. The account must be found all the same.
  const person = { institute_id: await instituteNamed('Neemgrove School'), identifier: ' Joseph.Mathew ' }
  expect((await open.post('/auth/staff/login-mode', person)).data).toEqual({
    displayName: 'Joseph Mathew',
    requiresOtp: true,
  })
  // Password and PIN are correct here, but they are not enough before the code has been confirmed.
  const early = await open.post('/auth/staff/password-login', { ...person, ...secrets })
  expect(early.status).toBe(409)

  const sent = await open.post('/auth/staff/request-otp', { ...person, channel: 'mobile' })
  expect(sent.data.maskedDestination).toBe('j•••••@neemgrove.example')
  // The answer itself contains the code, so the test needs no mailbox or phone.
  const verify = { ...person, channel: 'mobile', otp: sent.data.devOtp }
  const { grant } = (await open.post('/auth/staff/verify-otp', verify)).data
  const login = { ...person, ...secrets, mobile_otp_grant: grant }
  // The wrong PIN replaces the right one because it comes last. The attempt must not use up the
  // grant, since the next call sends the same one again.
  const wrongPin = await open.post('/auth/staff/verify-login', { ...login, pin: '0000' })
  expect(wrongPin).toMatchObject({ status: 400, error: { message: 'Incorrect PIN.' } })
  const tokens = (await open.post('/auth/staff/verify-login', login)).data

  const auth = hostedClient()
  const taken = await auth.setSession(tokens)
  expect(taken.data.user?.email).toBe('joseph.mathew@neemgrove.example')
  const me = await as.token(tokens.access_token).get('/me')
  expect(me.data.institutes).toMatchObject([{ instituteId: person.institute_id, status: 'active' }])
  // The same request that was refused with 409 above now succeeds without a code.
  expect((await open.post('/auth/staff/password-login', { ...person, ...secrets })).status).toBe(200)
})

// Each row holds the title, the identifier, the fields that differ from a correct sign-in, and the
// expected status and message.
test.each([
  ['a wrong password', 'vidya.hegde', { password: 'x' }, 400, 'Incorrect password.'],
  ['a suspended login', 'tara.bose', {}, 403, 'This staff login is suspended or has ended.'],
  ['somebody unknown', 'nobody', {}, 404, 'No staff account matches this email or mobile at this institute.'],
])('staff sign-in refuses %s', async (_, identifier, given, status, message) => {
  const institute_id = await instituteNamed('Neemgrove School')
  // `given` comes last, so `{ password: 'x' }` replaces the correct password, while an empty
  // object leaves the correct secrets in place.
  const refusal = await open.post('/auth/staff/password-login', { institute_id, identifier, ...secrets, ...given })
  expect(refusal).toMatchObject({ status, error: { message } })
})
