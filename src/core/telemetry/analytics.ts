import type { Analytics } from '@firebase/analytics'
import { getFirebaseApp, resolveFirebaseWebConfig } from '../cloud.ts'
import { type AnalyticsParams, sanitizeAnalyticsParams } from './privacy.ts'

/** The only events that are sent. */
const TAVRIN_ANALYTICS_EVENTS = [
  'app_open',
  'auth_login_success',
  'auth_login_failure',
  'auth_logout',
  'auth_signup_started',
  'auth_otp_requested',
  'auth_otp_verified',
  'push_permission_granted',
  'push_permission_denied',
  'push_token_registered',
  'push_bootstrap_diagnostic',
  'screen_view',
  'feature_used',
] as const

interface AnalyticsEvent {
  name: string
  params?: AnalyticsParams
}

let appContext: string | null = null
let analytics: Promise<Analytics | null> | null = null

function setTavrinAnalyticsAppContext(appId: string | null): void {
  appContext = appId
}

/**
 * Returns the analytics client; null when the build has no measurement id or the browser does not support analytics.
 * The first result is kept for the page.
 */
function getFirebaseAnalytics(): Promise<Analytics | null> {
  analytics ??= openAnalytics().catch(() => null)
  return analytics
}

async function openAnalytics(): Promise<Analytics | null> {
  if (typeof window === 'undefined' || !resolveFirebaseWebConfig()?.measurementId) return null
  const app = await getFirebaseApp()
  const { getAnalytics, isSupported } = await import('@firebase/analytics')
  return app && (await isSupported()) ? getAnalytics(app) : null
}

/** Returns whether the event was sent. */
export async function logTavrinAnalyticsEvent({
  name,
  appId,
  params,
}: AnalyticsEvent & { appId: string }): Promise<boolean> {
  if (!TAVRIN_ANALYTICS_EVENTS.some((allowed) => allowed === name)) return false
  const instance = await getFirebaseAnalytics()
  if (!instance) return false
  const { logEvent } = await import('@firebase/analytics')
  // The package has types only for its own events, but accepts others.
  logEvent(instance, name as 'app_open', { tavrin_app: appId, ...sanitizeAnalyticsParams(params) })
  return true
}

export async function logTavrinAnalyticsEventForContext(event: AnalyticsEvent): Promise<boolean> {
  return appContext !== null && logTavrinAnalyticsEvent({ ...event, appId: appContext })
}

function identifyTavrinAnalyticsApp(appId: string): void {
  setTavrinAnalyticsAppContext(appId)
  void logTavrinAnalyticsEvent({ name: 'app_open', appId, params: { surface: appId } })
}

/** Starts analytics for the app. Returns a function that stops it. */
export function bootstrapFirebaseAnalytics({ appId, enabled = true }: { appId: string; enabled?: boolean }) {
  if (!enabled) return () => undefined
  identifyTavrinAnalyticsApp(appId)
  return () => setTavrinAnalyticsAppContext(null)
}
