import type { ApiWrite } from '../api/write.ts'
import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { getOfflineSyncSnapshot } from './syncStatus.ts'
import { isFields, recordFields } from './waitingFields.ts'

/** A change that is on this device only, in the words of the records that reads give. */
export interface WaitingWrite<Record = unknown> extends Pick<ApiWrite, 'method' | 'path' | 'record'> {
  /** Of the change, for `discardOfflineWrite`. */
  id: string
  /** What it sets. */
  fields: Partial<Record>
  /** It was sent, and the service may have it. */
  isOpen: boolean
}

export type WriteMatch<Record> = (write: WaitingWrite<Record>) => boolean

// Screens compare them with those that they have drawn.
const known = new WeakMap<OfflineQueueItem, WaitingWrite>()

function toWaitingWrite(item: OfflineQueueItem): WaitingWrite | null {
  const { id, payload, mayHaveArrived, attempt } = item
  if (!isAdminApiPayload(payload)) return null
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

/** What waits of the signed-in user, newest first. Screens take `useWaitingWrites`. */
export const waitingWrites = <Record>(
  isMeant: WriteMatch<Record>,
  items = getOfflineSyncSnapshot('admin').items,
): WaitingWrite<Record>[] =>
  items.flatMap((item) => (toWaitingWrite(item) as WaitingWrite<Record> | null) ?? []).filter(isMeant)
