import { parseUrl } from '../../core/format/urls.ts'
import { type InstituteProfile, normalizeInstituteProfile } from '../../core/institute/profile.ts'
import {
  type DemoProfileId,
  getDemoProfileId,
  hasRegisteredTenant,
  notifyTenantChanged,
  PROFILE_OVERRIDES_KEY,
  SHARED_PROFILES_KEY,
  subscribeTenantChanges,
} from '../../core/tenant/scope.ts'
import { readProfile, storeProfile } from '../../core/tenant/storedProfiles.ts'
import { getDemoProfile } from './demoProfiles.ts'
import { portalUrl } from './portals.ts'

export const INSTITUTE_PROFILE_MESSAGE_TYPE = 'tavrin:institute-profile'
export const ADMISSIONS_PROFILE_READY_MESSAGE_TYPE = 'tavrin:admissions-profile-ready'

/** The portal's institute id for all demonstration profiles. */
const DEMO_ADMISSIONS_INSTITUTE_ID = 'ins-test1school'

export const getInstituteProfileOverride = (profileId: DemoProfileId, fallback: InstituteProfile) =>
  readProfile(PROFILE_OVERRIDES_KEY, profileId, fallback)

/** Stores the profile where an admissions portal on the same host can read it. */
function saveSharedInstituteProfile(admissionsInstituteId: string, profile: InstituteProfile) {
  storeProfile(SHARED_PROFILES_KEY, admissionsInstituteId, profile)
  const detail = { admissionsInstituteId, profile }
  globalThis.dispatchEvent(new CustomEvent('tavrin-shared-institute-profile', { detail }))
}

let admissionsPortalWindow: Window | null = null

/** Remembers the window that the hand-off to the portal has opened, to recognise its messages. */
export function setAdmissionsPortalWindow(portal: Window | null) {
  admissionsPortalWindow = portal
}

interface InstituteProfileMessage {
  type: typeof INSTITUTE_PROFILE_MESSAGE_TYPE
  admissionsInstituteId: string
  profile: object
}

function isInstituteProfileMessage(data: unknown): data is InstituteProfileMessage {
  if (typeof data !== 'object' || data === null) return false
  const { type, admissionsInstituteId, profile } = data as Partial<Record<keyof InstituteProfileMessage, unknown>>
  return (
    type === INSTITUTE_PROFILE_MESSAGE_TYPE &&
    typeof admissionsInstituteId === 'string' &&
    typeof profile === 'object' &&
    profile !== null
  )
}

/**
 * Whether the admissions portal sent the message. Checks the origin as well as the window, because any site can have
 * opened this window.
 */
function comesFromPortal({ source, origin }: MessageEvent): boolean {
  const isKnownOrigin = [location.origin, parseUrl(portalUrl('admissions', '/') ?? '')?.origin].includes(origin)
  return isKnownOrigin && source !== null && (source === admissionsPortalWindow || source === window.opener)
}

/**
 * Shares the current profile with the admissions portal, and saves the changes that the portal sends back, until the
 * returned function is called.
 */
export function shareInstituteProfile(): () => void {
  const onMessage = (event: MessageEvent<unknown>) => {
    const { data } = event
    if (hasRegisteredTenant() || !isInstituteProfileMessage(data)) return
    if (data.admissionsInstituteId !== DEMO_ADMISSIONS_INSTITUTE_ID || !comesFromPortal(event)) return
    storeProfile(PROFILE_OVERRIDES_KEY, getDemoProfileId(), normalizeInstituteProfile(data.profile))
    notifyTenantChanged()
  }
  shareCurrentProfile()
  const unsubscribe = subscribeTenantChanges(shareCurrentProfile)
  globalThis.addEventListener('message', onMessage)
  return () => {
    unsubscribe()
    globalThis.removeEventListener('message', onMessage)
  }
}

function shareCurrentProfile() {
  if (hasRegisteredTenant()) return
  const { id, admin } = getDemoProfile()
  saveSharedInstituteProfile(DEMO_ADMISSIONS_INSTITUTE_ID, getInstituteProfileOverride(id, admin.instituteProfile))
}
