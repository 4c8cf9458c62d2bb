import { BellOff } from 'lucide-react'
import { useState, useSyncExternalStore } from 'react'
import { getPushPermissionRecoveryStatus, subscribePushPermissionRecovery } from '../core/push/pushPermission.ts'
import { Button } from '../shell/kit/Button.tsx'

interface PushPermissionRecoveryBannerProps {
  onRecovered?: () => void
  className?: string
}

/** Shown on phones where notifications are denied. */
export function PushPermissionRecoveryBanner({ onRecovered, className = '' }: PushPermissionRecoveryBannerProps) {
  const status = useSyncExternalStore(subscribePushPermissionRecovery, getPushPermissionRecoveryStatus)
  const [busy, setBusy] = useState(false)
  if (status !== 'denied') return null

  const openSettings = async () => {
    setBusy(true)
    const push = await import('../core/push/nativePush.ts')
    await push.openAppNotificationSettings()
    await push.recheckAndRegisterPushAfterSettings({ onGrantedRegister: onRecovered })
    setBusy(false)
  }

  return (
    <div className={`tv-push-off ${className}`} role="status">
      <BellOff className="tv-push-off__icon" aria-hidden="true" />
      <div className="tv-push-off__text">
        <h2>Notifications are off</h2>
        <p>
          Enable notifications in system settings so you receive bus and school alerts. Tavrin will not keep asking
          until you change the setting.
        </p>
      </div>
      <Button type="button" loading={busy} onClick={() => void openSettings()}>
        {busy ? 'Opening…' : 'Open settings'}
      </Button>
    </div>
  )
}
