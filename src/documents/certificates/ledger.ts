import { ApiClientError, isConflictError, isQueuedOffline, mayBeSaved } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createCertificateRecord, queueCertificateRecord } from './certificateWrites.ts'
import { forgetLedgerTemplates } from './ledgerTemplates.ts'
import type { IssuedCertificateRecord } from './numbering.ts'

const isRefused = (error: unknown) => error instanceof ApiClientError && [400, 404, 422].includes(error.status)

const isNumberTaken = (error: unknown) =>
  isConflictError(error) && error instanceof Error && /already issued/i.test(error.message)

interface UnnotedCertificates {
  /** Certificates whose number a colleague used at the same moment. */
  taken: IssuedCertificateRecord[]
  refused: IssuedCertificateRecord[]
}

/** Records certificates in the service's ledger, in order of their numbers. Never rejects. */
export async function syncIssuedCertificatesToLedger(
  instituteId: Uuid,
  records: readonly IssuedCertificateRecord[],
): Promise<UnnotedCertificates> {
  const unnoted: UnnotedCertificates = { taken: [], refused: [] }
  const left = new Set(records)
  // A service that is down for a moment must not cost a printed certificate, so send its entry again later.
  const isLeftToQueue = (error: unknown, record: IssuedCertificateRecord) => {
    if (!mayBeSaved(error)) return false
    try {
      queueCertificateRecord(instituteId, record)
      return true
    } catch {
      return false
    }
  }
  // When the page is hidden or closed, put the remaining entries into the offline queue: until the service knows a
  // number, a colleague could use it again. Hidden counts too, because phones may end a hidden page without another
  // event.
  const handOver = ({ type }: Event) => {
    const isClosing = type === 'pagehide'
    if (!isClosing && document.visibilityState === 'visible') return
    // While the page is only hidden, the first entry's request is still running. Remove each entry only after it is
    // queued, because a full queue throws.
    for (const record of [...left].slice(isClosing ? 0 : 1)) {
      queueCertificateRecord(instituteId, record)
      left.delete(record)
    }
  }
  globalThis.document?.addEventListener('visibilitychange', handOver)
  globalThis.addEventListener?.('pagehide', handOver)
  for (const record of left) {
    try {
      await noteInLedger(instituteId, record)
    } catch (error) {
      if (isNumberTaken(error)) unnoted.taken.push(record)
      else if (!isQueuedOffline(error) && !isLeftToQueue(error, record)) unnoted.refused.push(record)
    }
    left.delete(record)
  }
  globalThis.document?.removeEventListener('visibilitychange', handOver)
  globalThis.removeEventListener?.('pagehide', handOver)
  return unnoted
}

const noteInLedger = (instituteId: Uuid, record: IssuedCertificateRecord) =>
  createCertificateRecord(instituteId, record).catch((error: unknown) => {
    if (!isRefused(error)) throw error
    forgetLedgerTemplates()
    return createCertificateRecord(instituteId, record)
  })
