import { CircleAlert, CircleCheck, RefreshCw } from 'lucide-react'
import type { OfflineSyncSnapshot } from '../../core/offline/syncStatus.ts'
import { Button } from '../kit/Button.tsx'
import { useOfflineSync } from './OfflineSyncProvider.tsx'

const STATES = {
  syncing: { tone: 'neutral', Icon: RefreshCw, title: () => 'Syncing…' },
  success: { tone: 'success', Icon: CircleCheck, title: () => 'All changes synced successfully.' },
  failures: {
    tone: 'danger',
    Icon: CircleAlert,
    title: (failed: number) => `${failed} ${failed === 1 ? 'change' : 'changes'} failed to sync.`,
  },
}

function shownState({ phase, failed }: OfflineSyncSnapshot): keyof typeof STATES | null {
  if (phase === 'syncing' || phase === 'success') return phase
  return phase === 'error' || failed > 0 ? 'failures' : null
}

/** "Parents: This receipt number is taken", once for each module and reason. */
function failureReasons({ items }: OfflineSyncSnapshot): string {
  const reasons = items.flatMap(({ module, lastError }) => (lastError ? `${module}: ${lastError}` : []))
  return [...new Set(reasons)].join('; ')
}

/** The progress and outcome of sending the writes that waited for a network. */
export function SyncStatusBar({ className = '' }: { className?: string }) {
  const sync = useOfflineSync()
  const state = sync && shownState(sync.snapshot)
  if (!state) return null

  const { snapshot, syncNow, retryFailed } = sync
  const { tone, Icon, title } = STATES[state]
  const { progressCurrent, progressTotal, pending, failed, online, lastMessage } = snapshot
  return (
    <div className={`tv-status-strip tv-status-strip--${tone} ${className}`} role="status" aria-live="polite">
      <Icon
        className={`tv-status-strip__icon ${state === 'syncing' ? 'tv-status-strip__icon--turning' : ''}`}
        aria-hidden="true"
      />
      <p className="tv-status-strip__text">
        <strong>{lastMessage || title(failed)}</strong>{' '}
        {state === 'failures' && <span>{failureReasons(snapshot)}</span>}
      </p>
      <div className="tv-status-strip__actions">
        {state === 'failures' && (
          <Button type="button" size="sm" onClick={() => void retryFailed()}>
            Retry failed sync
          </Button>
        )}
        {state !== 'syncing' && pending > 0 && online && (
          <Button type="button" size="sm" onClick={() => void syncNow()}>
            Sync now
          </Button>
        )}
      </div>
      {state === 'syncing' && progressTotal > 0 && (
        <progress
          className="tv-status-strip__progress"
          aria-label="Sync progress"
          max={100}
          value={Math.round((progressCurrent / progressTotal) * 100)}
        />
      )}
    </div>
  )
}
