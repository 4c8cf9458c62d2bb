import { sign, verify } from 'hono/jwt'

const ACCESS_SECONDS = 3600
/** How long a replaced refresh token still works, because a second tab may send it. */
const REUSE_MS = 10_000

interface RefreshClaims {
  use: 'refresh'
  sub: string
  session: string
  /** Number of refreshes of the session. Only the latest token is valid. */
  turn: number
  /**
   * When the token was issued, in milliseconds. The standard field `iat` counts seconds, which could not separate a
   * sign-in from a sign-out just before it.
   */
  issuedAt: number
}

export interface Tokens {
  access_token: string
  refresh_token: string
  token_type: 'bearer'
  expires_in: number
  expires_at: number
}

type RefusedRefresh = 'refresh_token_not_found' | 'refresh_token_already_used'

/**
 * Sign-in sessions. The signed tokens contain everything needed, so sessions survive a restart. This class only
 * remembers which tokens were replaced or signed out.
 */
export class Sessions {
  private readonly key: string
  private readonly turns = new Map<string, { turn: number; since: number }>()
  private readonly ended = new Set<string>()
  private readonly userEnded = new Map<string, number>()

  constructor(key: string) {
    this.key = key
  }

  start(userId: string): Promise<Tokens> {
    return this.issue(userId, crypto.randomUUID(), 0)
  }

  private async issue(userId: string, session: string, turn: number): Promise<Tokens> {
    const seconds = Math.floor(Date.now() / 1000)
    const expires_at = seconds + ACCESS_SECONDS
    const refresh: RefreshClaims = { use: 'refresh', sub: userId, session, turn, issuedAt: Date.now() }
    return {
      access_token: await sign({ sub: userId, session, iat: seconds, exp: expires_at }, this.key, 'HS256'),
      refresh_token: await sign({ ...refresh }, this.key, 'HS256'),
      token_type: 'bearer',
      expires_in: ACCESS_SECONDS,
      expires_at,
    }
  }

  /** The user and session of an access token, or null if it is invalid. */
  async read(token: string): Promise<{ userId: string; session: string } | null> {
    const claims = await verify(token, this.key, 'HS256').catch(() => null)
    if (!claims || claims.use) return null
    return { userId: claims.sub as string, session: claims.session as string }
  }

  async refresh(token: string): Promise<{ userId: string; tokens: Tokens } | RefusedRefresh> {
    const claims = await verify(token, this.key, 'HS256').catch(() => null)
    if (claims?.use !== 'refresh') return 'refresh_token_not_found'
    const { sub, session, turn, issuedAt } = claims as unknown as RefreshClaims
    if (this.ended.has(session) || issuedAt < (this.userEnded.get(sub) ?? 0)) return 'refresh_token_not_found'
    const latest = this.turns.get(session) ?? { turn, since: 0 }
    const justReplaced = turn === latest.turn - 1 && Date.now() - latest.since < REUSE_MS
    if (turn !== latest.turn && !justReplaced) return 'refresh_token_already_used'
    const next = justReplaced ? latest.turn : turn + 1
    if (!justReplaced) this.turns.set(session, { turn: next, since: Date.now() })
    return { userId: sub, tokens: await this.issue(sub, session, next) }
  }

  /** Creates the ticket of a signed URL, which gives access to one file. */
  fileTicket(path: string, seconds: number): Promise<string> {
    const exp = Math.floor(Date.now() / 1000) + seconds
    return sign({ use: 'file', path, exp }, this.key, 'HS256')
  }

  async fileOf(ticket: string): Promise<string | null> {
    const claims = await verify(ticket, this.key, 'HS256').catch(() => null)
    return claims?.use === 'file' ? (claims.path as string) : null
  }

  end(session: string) {
    this.ended.add(session)
  }

  /** Ends all sessions that a user has now. */
  endAll(userId: string) {
    this.userEnded.set(userId, Date.now())
  }
}
