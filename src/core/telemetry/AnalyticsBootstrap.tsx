import { useEffect } from 'react'
import { bootstrapFirebaseAnalytics } from './analytics.ts'
import { bootstrapFirebaseCrashReporting } from './crashReports.ts'

const APP_ID = 'admin'

export function AnalyticsBootstrap({ enabled }: { enabled: boolean }) {
  useEffect(() => {
    if (!enabled) return
    const stopAnalytics = bootstrapFirebaseAnalytics({ appId: APP_ID })
    const stopCrashReports = bootstrapFirebaseCrashReporting({ appId: APP_ID })
    return () => {
      stopAnalytics()
      stopCrashReports()
    }
  }, [enabled])
  return null
}
