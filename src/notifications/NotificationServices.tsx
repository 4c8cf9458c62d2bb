import { InAppAlertToaster } from './InAppAlertToaster.tsx'
import { PushBootstrap } from './PushBootstrap.tsx'
import { PushPermissionRecoveryBanner } from './PushPermissionRecoveryBanner.tsx'
import './notifications.css'

/** Background services for alerts and notifications of a signed-in user. */
export function NotificationServices() {
  return (
    <>
      <InAppAlertToaster />
      <PushBootstrap enabled />
      <PushPermissionRecoveryBanner className="tv-push-off--top" />
    </>
  )
}
