import { invalid } from '../kit/refusal.ts'
import { newGrant, newOneTimeCode } from '../kit/secrets.ts'

const LIFE_MS = 10 * 60_000

interface Issued {
  secret: string
  until: number
}

/**
 * One-time codes, and the grants issued for correct codes. Both belong to a subject: purpose, institute and account.
 * Both can be used repeatedly until they expire, so that requests can be retried.
 */
export class OneTimeCodes {
  private readonly codes = new Map<string, Issued & { destination: string }>()
  private readonly grants = new Map<string, Issued[]>()

  /** Issues a new code, which replaces the subject's earlier one. */
  send(subject: string, destination: string) {
    const secret = newOneTimeCode()
    this.codes.set(subject, { secret, destination, until: Date.now() + LIFE_MS })
    return { maskedDestination: masked(destination), devOtp: secret }
  }

  /** Returns where the code was sent, or throws if it is wrong or expired. */
  check(subject: string, code: string): string {
    const issued = this.codes.get(subject)
    if (issued?.secret !== code || issued.until < Date.now()) throw invalid('Incorrect or expired code.')
    return issued.destination
  }

  grant(subject: string): { grant: string; expiresAt: string } {
    const issued = { secret: newGrant(), until: Date.now() + LIFE_MS }
    this.grants.set(subject, [...(this.grants.get(subject) ?? []), issued])
    return { grant: issued.secret, expiresAt: new Date(issued.until).toISOString() }
  }

  /** Returns whether the subject has this grant, or any grant if none is given. */
  holds(subject: string, grant?: string): boolean {
    const living = (this.grants.get(subject) ?? []).filter(({ until }) => until > Date.now())
    return living.some(({ secret }) => grant === undefined || secret === grant)
  }
}

/** The e-mail address or phone number that a code was sent to, partly hidden. */
function masked(destination: string): string {
  const [name, domain] = destination.split('@')
  return domain ? `${name!.slice(0, 1)}•••••@${domain}` : `••••••${destination.slice(-4)}`
}
