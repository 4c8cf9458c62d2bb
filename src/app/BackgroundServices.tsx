import { lazy, Suspense } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { AnalyticsBootstrap } from '../core/telemetry/AnalyticsBootstrap.tsx'

const NotificationServices = lazy(() =>
  import('../notifications/NotificationServices.tsx').then((module) => ({ default: module.NotificationServices })),
)

/** Services that live beside the pages, so that a change of page never restarts them. */
export function BackgroundServices() {
  const { isAuthenticated } = useAuth()
  return (
    <>
      <AnalyticsBootstrap enabled />
      {isAuthenticated && (
        <Suspense>
          <NotificationServices />
        </Suspense>
      )}
    </>
  )
}
