import { Cloud, CloudOff, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { appendAdminAuditLog } from '../../core/auditLog.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { flushOfflineQueue } from '../../core/offline/flush.ts'
import { setOfflineAutoSync } from '../../core/offline/syncStatus.ts'
import { Badge } from '../kit/Badge.tsx'
import { Button } from '../kit/Button.tsx'
import { Switch } from '../kit/fields/Switch.tsx'
import { useOfflineSnapshot } from './OfflineSyncProvider.tsx'
import { PendingSyncPill } from './PendingSyncPill.tsx'

const APP = 'admin'

/**
 * The queue of unsent writes, for the settings and storage pages. `SyncStatusBar` shows the progress of sending on
 * every page.
 */
export function OfflineSyncStatusBar({ compact = false }: { compact?: boolean }) {
  const { online, pending, failed, meta } = useOfflineSnapshot(APP)
  const { user } = useAuth()
  const [busy, setBusy] = useState(false)
  const lastSynced = meta.lastSyncedAt ? shortMoment(meta.lastSyncedAt) : 'Never'
  const CloudIcon = online ? Cloud : CloudOff
  const icon = (
    <CloudIcon
      className={`tv-sync-panel__icon ${online ? 'tv-sync-panel__icon--online' : 'tv-sync-panel__icon--offline'}`}
      aria-label={online ? 'Online' : 'Offline'}
    />
  )

  const syncNow = async () => {
    setBusy(true)
    const { flushed } = await flushOfflineQueue(APP)
    appendAdminAuditLog({
      user: user?.name || 'Admin',
      role: 'Admin',
      action: 'Flushed offline sync queue',
      target: `${flushed} ${flushed === 1 ? 'mutation' : 'mutations'}`,
      module: 'Platform',
    })
    setBusy(false)
  }

  if (compact) {
    return (
      <div className="tv-sync-panel tv-sync-panel--compact">
        {icon}
        <span>Synced</span>
        <span className="tv-sync-panel__value">{lastSynced}</span>
        <PendingSyncPill />
        {failed > 0 && pending === 0 && <Badge tone="danger">{failed} failed</Badge>}
      </div>
    )
  }
  return (
    <div className="tv-sync-panel">
      {icon}
      <dl className="tv-sync-panel__facts">
        <div>
          <dt>Last synced</dt>
          <dd>{lastSynced}</dd>
        </div>
        <div>
          <dt>Pending sync</dt>
          <dd>{pending + failed}</dd>
        </div>
      </dl>
      <PendingSyncPill />
      <Switch label="Automatic sync" checked={meta.autoSync} onChange={setOfflineAutoSync} />
      <Button type="button" disabled={busy || pending + failed === 0} onClick={() => void syncNow()}>
        <RefreshCw className={busy ? 'tv-sync-panel__turning' : ''} aria-hidden="true" />
        Sync now
      </Button>
    </div>
  )
}
