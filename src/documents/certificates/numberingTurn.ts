import { get, set } from 'idb-keyval'
import { askDatabase } from '../../core/storage/databases.ts'
import { withTabLock } from '../../core/tabLock.ts'
import { getInstituteScope } from '../../core/tenant/scope.ts'
import { type CertificateNumberingState, certificateNumbering } from './numbering.ts'

const DATABASE = 'tavrin-admin-certificate-numbering'

/**
 * Merges the numbering from the database with this tab's own. The database may lack certificates that were issued
 * before the database existed.
 */
function joined(newest: CertificateNumberingState, own: CertificateNumberingState): CertificateNumberingState {
  const known = new Set(newest.issued.map(({ id }) => id))
  const sequenceByYear = { ...own.sequenceByYear }
  for (const [year, sequence] of Object.entries(newest.sequenceByYear)) {
    sequenceByYear[year] = Math.max(sequence, sequenceByYear[year] ?? 0)
  }
  return { ...own, sequenceByYear, issued: [...newest.issued, ...own.issued.filter(({ id }) => !known.has(id))] }
}

/**
 * Runs `work` on the numbering while no other tab does. The state is read from a database, because tabs see each
 * other's local storage changes with a delay and would assign the same numbers. The database also has room when local
 * storage is full. Without a database, local storage is used.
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
