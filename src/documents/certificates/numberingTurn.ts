import { get, set } from 'idb-keyval'
import { askDatabase } from '../../core/databases.ts'
import { withTabLock } from '../../core/tabLock.ts'
import { getInstituteScope } from '../../core/tenant/scope.ts'
import { type CertificateNumberingState, certificateNumbering } from './numbering.ts'

const DATABASE = 'tavrin-admin-certificate-numbering'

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
 * Without a database, the storage has to do.
 */
export function inNumberingTurn<Result>(work: () => Result): Promise<Result> {
  return withTabLock('certificate-numbering', async () => {
    const scope = getInstituteScope()
    const newest = await askDatabase(DATABASE, (store) => get<CertificateNumberingState>(scope, store))
    if (newest) certificateNumbering.set(joined(newest, certificateNumbering.load()))
    const result = work()
    await askDatabase(DATABASE, (store) => set(scope, certificateNumbering.load(), store))
    return result
  })
}
