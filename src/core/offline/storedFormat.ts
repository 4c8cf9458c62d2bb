import { isAdminApiPayload, type OfflineQueueItem } from './items.ts'
import { isFields } from './waitingFields.ts'

/**
 * Version of the format in which waiting writes are stored. A write may wait for weeks, and the next release then has to
 * send it. Raise the version when that release would misread a write of this one: because a field of `OfflineQueueItem`
 * or `ApiWrite` has another name or meaning, or a function of `complete` expects another body.
 */
export const STORED_VERSION = 1

/**
 * For each earlier version, the function that turns its writes into those of the next version. A write without a
 * translation is never sent: the user reads what it was, and enters it again.
 */
export const TRANSLATIONS: Record<number, (item: OfflineQueueItem) => OfflineQueueItem> = {}

/** False for a write of another version, which this one could misread, and for a damaged one. */
export const isSendable = ({ version, payload }: Pick<OfflineQueueItem, 'version' | 'payload'>) =>
  version === STORED_VERSION && isReadable(payload)

/** Without this check, a damaged write would be skipped and reported as sent. */
const isReadable = (payload: OfflineQueueItem['payload'] | undefined) =>
  isFields(payload) && (payload.kind !== 'admin-api' || isAdminApiPayload(payload))

/** Translates the item to the current version. If that is impossible, marks it as failed and says what to do. */
export function inCurrentFormat(item: OfflineQueueItem): OfflineQueueItem {
  // The earliest builds stored writes without a version.
  const { version = 0 } = item
  if (isSendable(item)) return item
  const translate = isReadable(item.payload) && TRANSLATIONS[version]
  if (translate) return inCurrentFormat({ ...translate(item), version: version + 1 })
  const lastError =
    version > STORED_VERSION
      ? 'Reload the page to send it.'
      : 'This version of the application can’t send it. Enter it again if it is missing.'
  const outcome = { triesAgain: undefined, mayHaveArrived: undefined, attempt: undefined, found: undefined }
  return { ...item, ...outcome, status: 'failed', lastError }
}
