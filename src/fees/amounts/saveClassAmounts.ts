import { getServiceClient } from '../../core/api/admin.ts'
import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import { isDeviceOnline } from '../../core/online.ts'
import type { FeeClassIds } from '../../data/fees/feeClassLabels.ts'
import { listFeeComponents } from '../../data/fees/fees.ts'
import { createFeeComponent, updateFeeComponent } from '../feeWrites.ts'
import { amountsByClassId } from './amountsByClassId.ts'

/** The names of the fees that a plan can have only once. */
const NAMES = { tuition: 'Tuition', books: 'Books', transport: 'Transport' }
export type ClassFeeKind = keyof typeof NAMES

interface ClassAmounts extends FeeClassIds {
  planId: Uuid
  kind: ClassFeeKind
  /** New amounts by class label, only for changed classes. */
  amounts: Record<string, Rupees>
}

/**
 * Saves the changed amounts of one fee. The API replaces all amounts of a fee at once, so the current ones are loaded
 * first: a colleague may have changed another class, or an earlier attempt may have created the fee already.
 */
export async function saveClassAmounts(
  { planId, kind, amounts, ...classIds }: ClassAmounts,
  client = getServiceClient(),
) {
  // Never queued offline: sent later, it would overwrite newer amounts.
  if (!isDeviceOnline()) throw new Error('You are offline. Your amounts stay here: save them when you are back online.')
  const changed = amountsByClassId(amounts, classIds)
  const component = (await listFeeComponents({ planId }, client)).find((known) => known.kind === kind)
  if (component) {
    return updateFeeComponent(component.id, { classAmounts: { ...component.classAmounts, ...changed } }, client)
  }
  const fee = { feePlanId: planId, kind, name: NAMES[kind], active: true, assignedToAll: true, classAmounts: changed }
  return createFeeComponent(fee, client)
}
