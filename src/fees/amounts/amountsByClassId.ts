import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import { classAmountsForLabel, type FeeClassIds } from '../../data/fees/feeClassLabels.ts'

/** Converts amounts by class label to amounts by class id. Several classes may share a label. */
export function amountsByClassId(amounts: Record<string, Rupees>, { classIdsByLabel, classIdByLabel }: FeeClassIds) {
  const byClassId: Record<Uuid, Rupees> = {}
  for (const [classKey, amount] of Object.entries(amounts)) {
    const ofClass = classAmountsForLabel(classKey, amount, classIdsByLabel, classIdByLabel)
    // Fail instead of skipping the class, because a skipped amount would look saved.
    if (Object.keys(ofClass).length === 0) throw new Error(`No class id mapped for "${classKey}"`)
    Object.assign(byClassId, ofClass)
  }
  return byClassId
}
