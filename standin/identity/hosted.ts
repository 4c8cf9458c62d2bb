/*
 * Answers the sign-in requests that clients send to `/auth/v1`, outside the `Api` object used for
 * the other routes. A password or a refresh token is exchanged for tokens, which later requests
 * send back as a bearer token. `signedIn` turns that token into an account and a session for the
 * user and logout routes. Accounts come from the shared world and sessions from
 * `service.sessions`.
 */
import type { Context, Hono } from 'hono'
import type { Service } from '../kit/api.ts'
import { isSecret } from '../kit/secrets.ts'
import type { Tokens } from '../kit/sessions.ts'
import type { Account } from './rows.ts'

/** Clients read the error code from `code` only if the response has this header. */
const API_VERSION = { 'x-supabase-api-version': '2024-01-01' }

export const hostedFailure = (status: number, code: string, message: string) =>
  Response.json({ code, error_code: code, message }, { status, headers: API_VERSION })

const hostedUser = ({ id, email }: Account) => ({ id, email })

/** Sign-in by e-mail and password, and its sessions. Responses are not wrapped in `data`. */
export function hostedSignIn(app: Hono, service: Service) {
  const session = (account: Account, tokens: Tokens) => Response.json({ ...tokens, user: hostedUser(account) })

  // Without the header an empty token is read. The result is also null if the token is valid but
  // its account no longer exists.
  async function signedIn(context: Context) {
    const claims = await service.sessions.read(context.req.header('authorization')?.replace('Bearer ', '') ?? '')
    const account = service.world.accounts.get(claims?.userId)
    return claims && account ? { account, session: claims.session } : null
  }

  app.post('/auth/v1/token', async (context) => {
    // A body that is not valid JSON counts as empty, so the request gets a regular refusal instead
    // of an error.
    const body = (await context.req.json().catch(() => ({}))) as Record<string, unknown>
    if (context.req.query('grant_type') === 'password') {
      const email = String(body.email).toLowerCase()
      const [account] = service.world.accounts.where({ email })
      // An unknown address and a wrong password get the same answer, so it does not tell which of
      // the two was wrong.
      if (!account || !(await isSecret(String(body.password), account.password)))
        return hostedFailure(400, 'invalid_credentials', 'Invalid login credentials')
      return session(account, await service.sessions.start(account.id))
    }
    // Any grant type other than `password` is treated as a refresh. A string result is the error
    // code and is passed on to the client; otherwise the result holds the user id and new tokens.
    const refreshed = await service.sessions.refresh(String(body.refresh_token))
    if (typeof refreshed === 'string') return hostedFailure(400, refreshed, 'This sign-in has ended.')
    const account = service.world.accounts.get(refreshed.userId)
    return account
      ? session(account, refreshed.tokens)
      : hostedFailure(400, 'user_not_found', 'This account does not exist.')
  })

  app.get('/auth/v1/user', async (context) => {
    const user = await signedIn(context)
    return user ? Response.json(hostedUser(user.account)) : hostedFailure(403, 'bad_jwt', 'Invalid or expired session.')
  })

  app.post('/auth/v1/logout', async (context) => {
    const user = await signedIn(context)
    if (!user) return hostedFailure(401, 'bad_jwt', 'Invalid or expired session.')
    // With the scope `global`, the account is signed out on all devices. Otherwise only the
    // session of this token ends.
    if (context.req.query('scope') === 'global') service.sessions.endAll(user.account.id)
    service.sessions.end(user.session)
    return context.body(null, 204)
  })

  // Always succeeds, so that the response does not reveal whether the address has an account.
  app.post('/auth/v1/recover', () => Response.json({}))
}
