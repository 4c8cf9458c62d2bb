import { invalid } from '../kit/refusal.ts'
import { newGrant, newOneTimeCode } from '../kit/secrets.ts'

const LIFE_MS = 10 * 60_000

interface Issued {
  secret: string
  until: number
}

/**
 * One-time codes and the grants that a right code earns. Both belong to a subject: purpose, institute and account.
 * Neither is used up, so that a request may be repeated while they live.
 */
export class OneTimeCodes {
  private readonly codes = new Map<string, Issued & { destination: string }>()
  private readonly grants = new Map<string, Issued[]>()

  /** A new code; the older one of the subject is void. */
  send(subject: string, destination: string) {
    const secret = newOneTimeCode()
    this.codes.set(subject, { secret, destination, until: Date.now() + LIFE_MS })
    return { maskedDestination: masked(destination), devOtp: secret }
  }

  /** Where the code went to, when it is the right one. */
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

  /** Whether the subject holds this grant, or any when none is named. */
  holds(subject: string, grant?: string): boolean {
    const living = (this.grants.get(subject) ?? []).filter(({ until }) => until > Date.now())
    return living.some(({ secret }) => grant === undefined || secret === grant)
  }
}

/** How a client names the place that a code was sent to. */
function masked(destination: string): string {
  const [name, domain] = destination.split('@')
  return domain ? `${name!.slice(0, 1)}•••••@${domain}` : `••••••${destination.slice(-4)}`
}
