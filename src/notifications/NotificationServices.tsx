import { InAppAlertToaster } from './InAppAlertToaster.tsx'
import { PushBootstrap } from './PushBootstrap.tsx'
import { PushPermissionRecoveryBanner } from './PushPermissionRecoveryBanner.tsx'
import './notifications.css'

/** Everything that reaches a signed-in person beside the pages. */
export function NotificationServices() {
  return (
    <>
      <InAppAlertToaster />
      <PushBootstrap enabled />
      <PushPermissionRecoveryBanner className="tv-push-off--top" />
    </>
  )
}
