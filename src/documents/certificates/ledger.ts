import { ApiClientError, isConflictError, isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { createCertificateRecord } from './certificateWrites.ts'
import { forgetLedgerTemplates } from './ledgerTemplates.ts'
import type { IssuedCertificateRecord } from './numbering.ts'

const isRefused = (error: unknown) => error instanceof ApiClientError && [400, 404, 422].includes(error.status)

const isNumberTaken = (error: unknown) =>
  isConflictError(error) && error instanceof Error && /already issued/i.test(error.message)

export interface UnnotedCertificates {
  /** Their number belongs to somebody else: a colleague has issued at the same moment. */
  taken: IssuedCertificateRecord[]
  refused: IssuedCertificateRecord[]
}

/** Notes certificates in the service's ledger, in the order of their numbers. Never rejects. */
export async function syncIssuedCertificatesToLedger(
  instituteId: Uuid,
  records: readonly IssuedCertificateRecord[],
): Promise<UnnotedCertificates> {
  const unnoted: UnnotedCertificates = { taken: [], refused: [] }
  // What the service does not know, a colleague may give again: the browser asks whoever closes the window meanwhile.
  const askBefore = (leaving: Event) => leaving.preventDefault()
  globalThis.addEventListener?.('beforeunload', askBefore)
  for (const record of records) {
    try {
      await createCertificateRecord(instituteId, record).catch((error: unknown) => {
        if (!isRefused(error)) throw error
        forgetLedgerTemplates()
        return createCertificateRecord(instituteId, record)
      })
    } catch (error) {
      if (isNumberTaken(error)) unnoted.taken.push(record)
      else if (!isQueuedOffline(error)) unnoted.refused.push(record)
    }
  }
  globalThis.removeEventListener?.('beforeunload', askBefore)
  return unnoted
}
