import { toWire } from '../../core/api/changes.ts'
import { getAuthState } from '../../core/auth/authStore.ts'
import { getSupabaseAccessToken } from '../../core/auth/hostedSession.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import { readStoredSession } from '../../core/auth/storedSession.ts'
import { readApiBaseUrl } from '../../core/settings.ts'
import { withTimeLimit } from '../../core/timing/timeLimit.ts'
import { portalUrl } from '../../data/device/portals.ts'
import { openInNewWindow } from '../../shell/links/openInNewWindow.ts'

const HANDOFF_TTL_MS = 600_000
/** After this time, the portal opens without a sign-in code. */
const CODE_LIMIT_MS = 4000

/** The portals for student applicants and for job applicants. */
export type Portal = 'admissions' | 'careers'

export type Destination = 'institute' | 'applications' | 'recruiter' | 'applicants' | 'jobs'

interface PortalHandoffPayload {
  email: string
  name: string
  phone: string
  instituteId: string
  instituteName: string
  /** The first screen to show. */
  dest: Destination
  /** Expiry in milliseconds since 1970. */
  exp: number
  /** One-time sign-in code. Without it, the portal shows its sign-in page. */
  code?: string
}

const payloadOf = (user: AuthUser, dest: Destination): PortalHandoffPayload => ({
  email: user.email,
  name: user.name,
  phone: user.phone ?? '',
  instituteId: user.instituteId,
  instituteName: user.instituteName,
  dest,
  exp: Date.now() + HANDOFF_TTL_MS,
})

/** Encodes the payload as Base64. Converts it to UTF-8 first, because `btoa` fails for names in many scripts. */
function encodeHandoffPayload(payload: PortalHandoffPayload): string {
  return btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(payload))))
}

/**
 * Requests a one-time sign-in code for the portal. Does not use the REST client, because that would sign the user out
 * after a 401, or wait for the network.
 */
async function issuePortalHandoffCode(app: Portal, payload: PortalHandoffPayload): Promise<string | undefined> {
  const accessToken = await getSupabaseAccessToken()
  const { refresh_token: refreshToken } = readStoredSession()
  if (!accessToken || !refreshToken) return undefined
  const { instituteId, instituteName, dest: destination, name, phone } = payload
  const session = { accessToken, refreshToken, instituteId, instituteName }
  const answer = await fetch(`${readApiBaseUrl()}/api/v1/auth/handoff/issue`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${accessToken}` },
    body: JSON.stringify(toWire({ app, ...session, destination, name, phone })),
  })
  const { data } = (await answer.json()) as { data?: { code?: string } }
  return data?.code
}

/** Finds the URL of the portal that signs the user in, or of its sign-in page. */
async function findPortalUrl(portal: Portal, destination: Destination): Promise<string> {
  // Use this window's user: the stored session may already belong to another window with another institute.
  const { user } = getAuthState()
  if (!user?.email) return addressOf(portal, '/login')
  const payload = payloadOf(user, destination)
  const code = await withTimeLimit(issuePortalHandoffCode(portal, payload), CODE_LIMIT_MS).catch(() => undefined)
  const handoff = encodeHandoffPayload({ ...payload, code })
  return addressOf(portal, `/setup-from-admin?handoff=${encodeURIComponent(handoff)}`)
}

function addressOf(portal: Portal, path: string): string {
  const url = portalUrl(portal, path)
  if (!url) throw new Error(`The address of the ${portal} portal is not set.`)
  return url
}

/** Opens a portal with the user signed in. If the portal's window is already open, the page opens there. */
export const openPortal = (portal: Portal, destination: Destination) =>
  openInNewWindow(() => findPortalUrl(portal, destination), `tavrin-${portal}`)
