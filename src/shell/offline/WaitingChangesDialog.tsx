import { useQueryClient } from '@tanstack/react-query'
import { CircleCheck } from 'lucide-react'
import { memo, useState } from 'react'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { readActiveInstituteId } from '../../core/institute/activeInstitute.ts'
import type { OfflineQueueItem } from '../../core/offline/items.ts'
import { discardOfflineWrite, retryOfflineWrite } from '../../core/offline/queue.ts'
import { isSendable } from '../../core/offline/storedFormat.ts'
import { knownNames } from '../../core/offline/waitingNames.ts'
import { refreshChanged } from '../../core/query/invalidate.ts'
import { adminQueryRoots } from '../../core/query/keys.ts'
import { Badge, type BadgeTone } from '../kit/Badge.tsx'
import { Button } from '../kit/Button.tsx'
import { EmptyState } from '../kit/EmptyState.tsx'
import { ConfirmDialog } from '../kit/panels/ConfirmDialog.tsx'
import { Modal } from '../kit/panels/Modal.tsx'
import { usePrinting } from '../kit/usePrinting.ts'
import type { OfflineSync } from './OfflineSyncProvider.tsx'
import { STANDINGS, standingOf } from './standing.ts'
import { WaitingChange, type WaitingChangeProps } from './WaitingChange.tsx'

const SHOWN_AT_ONCE = 50

interface WaitingChangesDialogProps {
  sync: Pick<OfflineSync, 'snapshot' | 'syncNow' | 'retryFailed' | 'nameOfWrite'>
  onClose: () => void
}

/**
 * Lists every change that the service has not confirmed: whose record it is, what it changes, and what can be done
 * about it.
 */
export function WaitingChangesDialog({ sync, onClose }: WaitingChangesDialogProps) {
  const { items, pending, online, phase } = sync.snapshot
  const client = useQueryClient()
  const [names] = useState(knownNames)
  const [chosenLimit, setLimit] = useState(SHOWN_AT_ONCE)
  const limit = usePrinting() ? Infinity : chosenLimit
  const [discarding, setDiscarding] = useState<OfflineQueueItem | null>(null)

  function discard({ id }: OfflineQueueItem) {
    discardOfflineWrite(id)
    setDiscarding(null)
    // Load all data again, because screens still show the discarded change as if it were saved.
    const instituteId = readActiveInstituteId()
    if (instituteId) void refreshChanged(client, { instituteId, changes: Object.values(adminQueryRoots) })
  }

  if (discarding) {
    return (
      <ConfirmDialog
        title="Discard this change?"
        danger
        confirmLabel="Discard"
        cancelLabel="Keep it"
        onConfirm={() => discard(discarding)}
        onClose={() => setDiscarding(null)}
      >
        <div className="tv-stack tv-stack--tight">
          <WaitingChange item={discarding} deed={sync.nameOfWrite(discarding)} names={names} />
          <p>
            {discarding.mayHaveArrived
              ? 'It will not be sent again. If it was already saved, it stays saved.'
              : 'What you entered will be lost.'}
          </p>
        </div>
      </ConfirmDialog>
    )
  }

  const isSending = phase === 'syncing'
  const rankOf = (item: OfflineQueueItem) => STANDINGS.indexOf(standingOf(item))
  const worstFirst = items.toSorted((a, b) => rankOf(a) - rankOf(b))
  const retriable = items.filter((item) => isSendable(item) && item.status === 'failed' && !item.mayHaveArrived)
  return (
    <Modal
      open
      onClose={onClose}
      title="Changes not sent yet"
      subtitle="They are kept on this device until they are sent or you discard them."
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
          {online && pending > 0 && retriable.length < 2 && (
            <Button type="button" variant="primary" loading={isSending} onClick={() => void sync.syncNow()}>
              Sync now
            </Button>
          )}
          {retriable.length > 1 && (
            <Button type="button" variant="primary" loading={isSending} onClick={() => void sync.retryFailed()}>
              Retry all
            </Button>
          )}
        </>
      }
    >
      {items.length === 0 && <EmptyState icon={<CircleCheck />} title="Nothing left to send." />}
      <ul>
        {worstFirst.slice(0, limit).map((item) => (
          <Entry key={item.id} item={item} deed={sync.nameOfWrite(item)} names={names} onDiscard={setDiscarding} />
        ))}
      </ul>
      {items.length > limit && (
        <Button type="button" onClick={() => setLimit(limit + SHOWN_AT_ONCE)}>
          Show more ({items.length - limit})
        </Button>
      )}
    </Modal>
  )
}

interface State {
  tone: BadgeTone
  label: string
  /** What the user should know before pressing a button. */
  note?: string
  retryLabel?: string
}

function stateOf(item: OfflineQueueItem): State {
  const { status, mayHaveArrived, lastError, found } = item
  if (status === 'syncing') return { tone: 'info', label: 'Being sent' }
  const standing = standingOf(item)
  if (standing === 'refused') {
    const retryLabel = isSendable(item) ? 'Retry' : undefined
    return { tone: 'danger', label: 'Not saved', note: lastError ?? 'It could not be sent.', retryLabel }
  }
  if (standing === 'waiting') {
    const reason = lastError && `${lastError.replace(/\.$/, '')}. It will be retried automatically.`
    return { tone: 'neutral', label: 'Waiting', note: reason }
  }
  if (!mayHaveArrived) return { tone: 'warning', label: 'Not confirmed', note: 'Checking whether it was saved.' }
  const note = found
    ? 'Is this the same one? If so, discard the change here.'
    : 'It may already have been saved. Check before you send it again.'
  return { tone: 'warning', label: 'Not confirmed', note, retryLabel: 'Send again' }
}

interface EntryProps extends WaitingChangeProps {
  onDiscard: (item: OfflineQueueItem) => void
}

/**
 * One change in the list. Memoised, because the queue reports its progress twice for each change that it sends, and may
 * hold 500.
 */
const Entry = memo(function Entry({ item, deed, names, onDiscard }: EntryProps) {
  const { tone, label, note, retryLabel } = stateOf(item)
  return (
    <li className="tv-waiting-change">
      <WaitingChange item={item} deed={deed} names={names} />
      <Badge tone={tone}>{label}</Badge>
      <div className="tv-waiting-change__foot">
        <p className="tv-text-small tv-muted tv-grow">
          Made {shortMoment(item.createdAt)}
          {note && <span className="tv-waiting-change__note">{note}</span>}
        </p>
        {retryLabel && (
          <Button type="button" size="sm" onClick={() => void retryOfflineWrite(item.id)}>
            {retryLabel}
          </Button>
        )}
        {item.status !== 'syncing' && (
          <Button type="button" size="sm" variant="outline" onClick={() => onDiscard(item)}>
            Discard
          </Button>
        )}
      </div>
    </li>
  )
})
