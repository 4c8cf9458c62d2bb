import { bootstrapFirebaseAnalytics } from './analytics.ts'
import { bootstrapFirebaseCrashReporting } from './crashReports.ts'

const APP_ID = 'admin'

export function startTelemetry() {
  bootstrapFirebaseAnalytics({ appId: APP_ID })
  bootstrapFirebaseCrashReporting({ appId: APP_ID })
}
