import { CircleAlert, CircleCheck, RefreshCw } from 'lucide-react'
import type { OfflineSyncSnapshot } from '../../core/offline/syncStatus.ts'
import { deedOf } from '../../core/offline/waitingWords.ts'
import { Button } from '../kit/Button.tsx'
import { useOfflineSync } from './OfflineSyncProvider.tsx'

const STATES = {
  syncing: { tone: 'neutral', Icon: RefreshCw, text: 'Syncing…' },
  success: { tone: 'success', Icon: CircleCheck, text: 'All changes synced successfully.' },
  failures: { tone: 'danger', Icon: CircleAlert, text: null },
}

function shownState({ phase, failed }: OfflineSyncSnapshot): keyof typeof STATES | null {
  if (phase === 'syncing' || phase === 'success') return phase
  return phase === 'error' || failed > 0 ? 'failures' : null
}

/** Names whom a single change concerns, and why it failed. Several are counted. */
function failuresText({ items }: OfflineSyncSnapshot) {
  const [first, ...others] = items.filter(({ status }) => status === 'failed')
  if (!first) return { title: 'Some changes were not saved.' }
  if (others.length > 0) return { title: `${others.length + 1} changes were not saved.` }
  const subject = first.subject ?? deedOf(first)
  return first.mayHaveArrived
    ? { title: `Not confirmed: ${subject}.`, reason: 'The service may already have this change.' }
    : { title: `Not saved: ${subject}.`, reason: first.lastError }
}

/** The progress and outcome of sending the writes that waited for a network. */
export function SyncStatusBar({ className = '' }: { className?: string }) {
  const sync = useOfflineSync()
  const state = sync && shownState(sync.snapshot)
  if (!state) return null

  const { snapshot, syncNow, retryFailed, showChanges } = sync
  const { tone, Icon, text } = STATES[state]
  const { progressCurrent, progressTotal, pending, items, online, lastMessage } = snapshot
  const { title, reason } = text ? { title: lastMessage || text } : failuresText(snapshot)
  const canRetry = items.some(({ status, mayHaveArrived }) => status === 'failed' && !mayHaveArrived)
  return (
    <div className={`tv-status-strip tv-status-strip--${tone} ${className}`} role="status" aria-live="polite">
      <Icon
        className={`tv-status-strip__icon ${state === 'syncing' ? 'tv-status-strip__icon--turning' : ''}`}
        aria-hidden="true"
      />
      <p className="tv-status-strip__text">
        <strong>{title}</strong> {reason && <span>{reason}</span>}
      </p>
      <div className="tv-status-strip__actions">
        {state === 'failures' && (
          <Button type="button" size="sm" onClick={showChanges}>
            Show changes
          </Button>
        )}
        {state === 'failures' && canRetry && (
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
