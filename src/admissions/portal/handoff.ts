import { toWire } from '../../core/api/changes.ts'
import { getAuthState } from '../../core/auth/authStore.ts'
import { getSupabaseAccessToken } from '../../core/auth/hostedSession.ts'
import type { AuthUser } from '../../core/auth/session.ts'
import { readStoredSession } from '../../core/auth/storedSession.ts'
import { readApiBaseUrl } from '../../core/settings.ts'
import { withTimeLimit } from '../../core/timeLimit.ts'
import { portalUrl } from '../../data/device/portals.ts'
import { OPENING_LIMIT_MS } from '../../shell/openInNewWindow.ts'

const HANDOFF_TTL_MS = 600_000

/** Of applicants: for a school, and for work there. */
export type Portal = 'admissions' | 'careers'

export type Destination = 'institute' | 'applications' | 'recruiter' | 'applicants' | 'jobs'

interface PortalHandoffPayload {
  email: string
  name: string
  phone: string
  instituteId: string
  instituteName: string
  /** The screen to begin with. */
  dest: Destination
  /** Milliseconds since 1970. */
  exp: number
  /** Signs in at the portal, once. Without it the portal asks for a sign-in itself. */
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

/** Base64 knows only bytes, and institutes have names in every script. */
function encodeHandoffPayload(payload: PortalHandoffPayload): string {
  return btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(payload))))
}

/** Not through the REST client: a refusal here must neither sign anybody out nor wait for the network. */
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

/** Opens a portal with the user signed in. Answers its window; throws when there is none. */
export async function openPortal(portal: Portal, destination: Destination): Promise<Window> {
  // The stored session may follow another window, in another institute.
  const { user } = getAuthState()
  if (!user?.email) return openWindow(portal, '/login')
  const payload = payloadOf(user, destination)
  const code = await withTimeLimit(issuePortalHandoffCode(portal, payload), OPENING_LIMIT_MS).catch(() => undefined)
  const handoff = encodeHandoffPayload({ ...payload, code })
  return openWindow(portal, `/setup-from-admin?handoff=${encodeURIComponent(handoff)}`)
}

/** A second press finds the window of the first. */
function openWindow(portal: Portal, path: string): Window {
  const url = portalUrl(portal, path)
  if (!url) throw new Error(`The address of the ${portal} portal is not set.`)
  const opened = window.open(url, `tavrin-${portal}`)
  if (!opened) throw new Error('Your browser blocked the window. Allow pop-ups for this site and try again.')
  opened.focus()
  return opened
}
