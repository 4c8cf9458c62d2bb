import { CircleAlert, CircleCheck, CloudUpload, RefreshCw } from 'lucide-react'
import { isSendable } from '../../core/offline/storedFormat.ts'
import type { OfflineSyncSnapshot } from '../../core/offline/syncStatus.ts'
import { Button } from '../kit/Button.tsx'
import { type OfflineSync, useOfflineSync } from './OfflineSyncProvider.tsx'
import { STANDINGS, standingOf } from './standing.ts'

const STATES = {
  syncing: { tone: 'neutral', Icon: RefreshCw, text: 'Syncing…' },
  success: { tone: 'success', Icon: CircleCheck, text: 'All changes synced successfully.' },
  refused: { tone: 'danger', Icon: CircleAlert, text: null },
  open: { tone: 'warning', Icon: CircleAlert, text: null },
  waiting: { tone: 'neutral', Icon: CloudUpload, text: null },
}

function shownState(snapshot: OfflineSyncSnapshot): keyof typeof STATES | null {
  const { phase, failed, items, online, meta, lastMessage } = snapshot
  // A newer change is already waiting, so the message of success is out of date.
  const isOutdated = items.length > 0 && lastMessage === STATES.success.text
  if (phase === 'syncing' || (phase === 'success' && !isOutdated)) return phase
  // Without automatic sync, only this bar reminds the user of waiting changes.
  const waitsForUser = online && !meta.autoSync && items.length > 0
  if (phase !== 'error' && failed === 0 && !waitsForUser) return null
  // Hide the bar if the queue is empty, because the last change has then just arrived.
  return STANDINGS.find((standing) => items.some((item) => standingOf(item) === standing)) ?? null
}

const SENT_LATER = 'It will be sent automatically when the connection is back.'

/**
 * Returns the text about changes that are not synced. For a single change, it names the record and the problem. Several
 * changes are counted.
 */
function leftText({ snapshot: { items, meta }, nameOfWrite }: OfflineSync): { title: string; reason?: string } {
  const [first, ...others] = items
  if (first && others.length === 0) {
    const subject = first.subject ?? nameOfWrite(first)
    const texts = {
      refused: { title: `Not saved: ${subject}.`, reason: first.lastError },
      open: {
        title: `Not confirmed: ${subject}.`,
        reason: first.mayHaveArrived ? 'It may already have been saved.' : 'Checking whether it was saved.',
      },
      waiting: { title: `Not sent yet: ${subject}.`, reason: meta.autoSync ? SENT_LATER : undefined },
    }
    return texts[standingOf(first)]
  }
  const counts = STANDINGS.flatMap((standing) => {
    const count = items.filter((item) => standingOf(item) === standing).length
    return count > 0 ? [{ count, words: COUNTED[standing] }] : []
  })
  if (counts.length === 1) return { title: `${items.length} changes are ${counts[0]!.words}.` }
  const parts = counts.map(({ count, words }) => `${count} ${words}`)
  return { title: `${items.length} changes are not synced:`, reason: `${parts.join(', ')}.` }
}

const COUNTED = { refused: 'not saved', open: 'not confirmed', waiting: 'not sent yet' }

/** Shows the progress and result of sending the writes that waited for a network. */
export function SyncStatusBar({ className = '' }: { className?: string }) {
  const sync = useOfflineSync()
  const state = sync && shownState(sync.snapshot)
  if (!state) return null

  const { snapshot, syncNow, retryFailed, showChanges } = sync
  const { tone, Icon, text } = STATES[state]
  const { progressCurrent, progressTotal, pending, items, online, lastMessage } = snapshot
  const { title, reason } = text ? { title: lastMessage || text } : leftText(sync)
  const isLeft = text === null
  const canRetry = items.some((item) => isSendable(item) && standingOf(item) === 'refused')
  const waits = pending > 0 || items.some(({ triesAgain }) => triesAgain)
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
        {isLeft && (
          <Button type="button" size="sm" onClick={showChanges}>
            Show changes
          </Button>
        )}
        {isLeft && canRetry && (
          <Button type="button" size="sm" onClick={() => void retryFailed()}>
            Retry failed sync
          </Button>
        )}
        {state !== 'syncing' && waits && online && (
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
