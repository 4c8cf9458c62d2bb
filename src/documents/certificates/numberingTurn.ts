import { get, set, type UseStore } from 'idb-keyval'
import { openDatabase } from '../../core/databases.ts'
import { withTabLock } from '../../core/tabLock.ts'
import { getTenantScope } from '../../core/tenant/scope.ts'
import { withTimeLimit } from '../../core/timeLimit.ts'
import { type CertificateNumberingState, certificateNumbering } from './numbering.ts'

const STORE_LIMIT_MS = 2000

/** A browser in private mode may refuse the database. Then the storage has to do. */
async function withStore<Result>(work: (store: UseStore) => Promise<Result>): Promise<Result | undefined> {
  try {
    return await withTimeLimit(work(openDatabase('tavrin-admin-certificate-numbering')), STORE_LIMIT_MS)
  } catch {
    return undefined
  }
}

/** What either of them knows. The newest one may lack what was issued before there was a database. */
function joined(newest: CertificateNumberingState, own: CertificateNumberingState): CertificateNumberingState {
  const known = new Set(newest.issued.map(({ id }) => id))
  const sequenceByYear = { ...own.sequenceByYear }
  for (const [year, sequence] of Object.entries(newest.sequenceByYear)) {
    sequenceByYear[year] = Math.max(sequence, sequenceByYear[year] ?? 0)
  }
  return { ...own, sequenceByYear, issued: [...newest.issued, ...own.issued.filter(({ id }) => !known.has(id))] }
}

/**
 * Works on the numbering while no other tab does. Tabs see each other's changes to local storage only after a moment,
 * and would give the same numbers. Transactions of a database hold at once, and it has room when the storage is full.
 */
export function inNumberingTurn<Result>(work: () => Result): Promise<Result> {
  return withTabLock('certificate-numbering', async () => {
    const scope = getTenantScope()
    const newest = await withStore((store) => get<CertificateNumberingState>(scope, store))
    if (newest) certificateNumbering.set(joined(newest, certificateNumbering.load()))
    const result = work()
    await withStore((store) => set(scope, certificateNumbering.load(), store))
    return result
  })
}
