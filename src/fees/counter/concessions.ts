import { getServiceClient } from '../../core/api/admin.ts'
import { SessionOverError } from '../../core/api/error.ts'
import { sendEach } from '../../core/api/sendEach.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isDeviceOnline } from '../../core/online.ts'
import type { FeeOverride } from '../../data/fees/feeSnapshot.ts'
import { listFeeConcessions, type StudentFeeLineDto } from '../../data/fees/fees.ts'
import type { Entries, EntryName } from '../../shell/form/EntryGrid.tsx'
import { deleteFeeConcession, upsertFeeConcession } from '../feeWrites.ts'

type NoteName = `note ${Uuid}`

export type ConcessionForm = Entries & Record<NoteName, string>

export const amountName = (componentId: Uuid): EntryName => `${componentId}.amount`
export const noteName = (componentId: Uuid): NoteName => `note ${componentId}`

export const concessionFormOf = (lines: StudentFeeLineDto[]): ConcessionForm =>
  Object.fromEntries(
    lines.flatMap(({ feeComponentId, amount, note }) => [
      [amountName(feeComponentId), amount],
      [noteName(feeComponentId), note ?? ''],
    ]),
  ) as ConcessionForm

interface ConcessionsToSave {
  feePlanId: Uuid
  studentId: Uuid
  lines: StudentFeeLineDto[]
}

/** Saves the changed lines and returns them. */
export async function saveConcessions(
  { feePlanId, studentId, lines }: ConcessionsToSave,
  changes: Partial<ConcessionForm>,
  values: ConcessionForm,
) {
  const changed = lines.filter(({ feeComponentId: id }) => amountName(id) in changes || noteName(id) in changes)
  // The API replaces amount and note together, so load the current ones: a colleague may have changed the other field.
  const place = { planId: feePlanId, studentId }
  const concessions = isDeviceOnline()
    ? await listFeeConcessions(place, getServiceClient()).catch((error: unknown) => {
        if (error instanceof SessionOverError) return null
        throw error
      })
    : null
  await sendEach('fees', changed, ({ feeComponentId, defaultAmount }) => {
    const known = concessions?.find((each) => each.feeComponentId === feeComponentId)
    const [amountField, noteField] = [amountName(feeComponentId), noteName(feeComponentId)]
    const isTyped = (name: keyof ConcessionForm) => name in changes || !concessions
    const amount = isTyped(amountField) ? (values[amountField] ?? 0) : (known?.amount ?? defaultAmount)
    const note = isTyped(noteField) ? values[noteField]?.trim() || null : (known?.note ?? null)
    return upsertFeeConcession({ feePlanId, studentId, feeComponentId, amount, note })
  })
  return changed
}

interface ConcessionToReset {
  feePlanId: Uuid
  studentId: Uuid
  feeComponentId: Uuid
  /**
   * The student's concessions. They may lack a new one that the account already shows, because they load with the fees
   * of the whole year.
   */
  overrides: FeeOverride[]
}

/** Removes the concession, so that the student pays the class default again. */
export async function resetConcession({ feePlanId, studentId, feeComponentId, overrides }: ConcessionToReset) {
  const concession =
    overrides.find(({ categoryId }) => categoryId === feeComponentId) ??
    (await listFeeConcessions({ planId: feePlanId, studentId })).find((each) => each.feeComponentId === feeComponentId)
  if (!concession) throw new Error('No concession found to reset for this line')
  await deleteFeeConcession({ id: concession.id, studentId, categoryId: feeComponentId })
}
