import { getAuthState } from '../../core/auth/authStore.ts'
import {
  defaultInstituteProfile,
  type InstituteProfile,
  instituteProfileFromSettings,
} from '../../core/institute/profile.ts'
import { getInstituteSettings } from '../../core/institute/records.ts'
import { getDemoProfileId } from '../../core/tenant/scope.ts'
import { portalUrl } from '../../data/device/portals.ts'
import {
  ADMISSIONS_PROFILE_READY_MESSAGE_TYPE,
  getInstituteProfileOverride,
  INSTITUTE_PROFILE_MESSAGE_TYPE,
  setAdmissionsPortalWindow,
} from '../../data/device/profileSharing.ts'

/** Sends the profile again after this time, in case the portal never asks for it. */
const PROFILE_RESEND_DELAY_MS = 2500

/** The institute's public profile: this device's own version, else the one in the settings. */
async function readPortalInstituteProfile(instituteId: string, name: string): Promise<InstituteProfile> {
  const known = await getInstituteSettings(instituteId).then(
    (settings) => instituteProfileFromSettings({ name }, settings),
    () => defaultInstituteProfile({ name }),
  )
  return getInstituteProfileOverride(getDemoProfileId(), known)
}

/** Sends the institute's profile to the admissions portal: once when it asks, and once after a delay in any case. */
export function sendProfileTo(portal: Window) {
  const url = portalUrl('admissions', '/')
  const { instituteId, instituteName } = getAuthState().user ?? {}
  if (!url || !instituteId || !instituteName) return
  const { origin } = new URL(url)
  const profile = readPortalInstituteProfile(instituteId, instituteName)
  setAdmissionsPortalWindow(portal)

  async function send(...windows: (MessageEventSource | null)[]) {
    const message = {
      type: INSTITUTE_PROFILE_MESSAGE_TYPE,
      admissionsInstituteId: instituteId,
      profile: await profile,
      updatedAt: Date.now(),
    }
    // A set, because the window that asks is usually the portal's own.
    for (const target of new Set(windows)) target?.postMessage(message, { targetOrigin: origin })
  }

  function onMessage({ origin: sender, data, source }: MessageEvent<{ type?: unknown } | null>) {
    if (sender !== origin || data?.type !== ADMISSIONS_PROFILE_READY_MESSAGE_TYPE) return
    globalThis.removeEventListener('message', onMessage)
    void send(portal, source)
  }
  globalThis.addEventListener('message', onMessage)
  setTimeout(() => void send(portal), PROFILE_RESEND_DELAY_MS)
}
