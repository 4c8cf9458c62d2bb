import type { ApiWrite } from '../api/write.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { isSendable } from './storedFormat.ts'
import { getOfflineSyncSnapshot } from './syncStatus.ts'
import { isFields, recordFields } from './waitingFields.ts'

/** A write that waits on this device. */
export interface WaitingWrite<Record = unknown> extends Pick<ApiWrite, 'method' | 'path' | 'record'> {
  /** Id of the queue item, for `discardOfflineWrite`. */
  id: string
  /** The fields that the write sets, under their camelCase names. */
  fields: Partial<Record>
  /** The write was sent, and may have arrived. */
  isOpen: boolean
}

export type WriteMatch<Record> = (write: WaitingWrite<Record>) => boolean

// Keeps one object per queue item, so that screens do not re-render when nothing has changed.
const known = new WeakMap<OfflineQueueItem, WaitingWrite>()

function toWaitingWrite(item: OfflineQueueItem): WaitingWrite | null {
  const { id, payload, mayHaveArrived, attempt } = item
  if (!isAdminApiPayload(payload) || !isSendable(item)) return null
  const { method, path, record, body } = payload
  const isOpen = mayHaveArrived === true || attempt !== undefined
  const write = known.get(item) ?? {
    id,
    method,
    path,
    record,
    fields: isFields(body) ? recordFields(body) : {},
    isOpen,
  }
  known.set(item, write)
  return write
}

/** The signed-in user's waiting writes, newest first. Components use `useWaitingWrites`. */
export const waitingWrites = <Record>(
  isMeant: WriteMatch<Record>,
  items = getOfflineSyncSnapshot('admin').items,
): WaitingWrite<Record>[] =>
  items.flatMap((item) => (toWaitingWrite(item) as WaitingWrite<Record> | null) ?? []).filter(isMeant)
