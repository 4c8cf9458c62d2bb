import type { OfflineQueueItem } from './items.ts'

/**
 * Version of the form in which waiting writes are stored. A write may wait for weeks, and the next release then has to
 * send it. Raise the version when that release would misread a write of this one: because a field of `OfflineQueueItem`
 * or `ApiWrite` has another name or meaning, or a function of `complete` expects another body.
 */
export const STORED_VERSION = 1

/**
 * Functions that turn a write of an earlier version into one of the next version, by the earlier version. A write
 * without a translation is never sent: the user reads what it was, and enters it again.
 */
export const TRANSLATIONS: Record<number, (item: OfflineQueueItem) => OfflineQueueItem> = {}

export const isSendable = ({ version }: Pick<OfflineQueueItem, 'version'>) => version === STORED_VERSION

export function inCurrentForm(item: OfflineQueueItem): OfflineQueueItem {
  // Writes were stored without a version before there were versions.
  const { version = 0 } = item
  if (version === STORED_VERSION) return item
  const translate = TRANSLATIONS[version]
  if (translate) return inCurrentForm({ ...translate(item), version: version + 1 })
  const lastError =
    version > STORED_VERSION
      ? 'Reload the page to send it.'
      : 'It was made in an earlier version of the application and can’t be sent. Enter it again if it is missing.'
  const outcome = { triesAgain: undefined, mayHaveArrived: undefined, attempt: undefined, found: undefined }
  return { ...item, ...outcome, status: 'failed', lastError }
}
