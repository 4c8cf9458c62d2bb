import { useId } from 'react'
import { listFeeClassKeys } from '../../data/fees/feeDues.ts'
import type { Entries, EntryName } from '../../shell/form/EntryGrid.tsx'
import { useFormValues } from '../../shell/form/useFormValues.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import type { FeeViewProps } from '../feeView.tsx'
import { publishFeePlan } from '../feeWrites.ts'
import { type ClassFeeKind, saveClassAmounts } from './saveClassAmounts.ts'

const cellOf = (classKey: string, kind: ClassFeeKind): EntryName => `${classKey}.${kind}`

/**
 * The saved amount of each cell, and suggestions for cells without one: amounts entered before the year had classes.
 * Suggestions are not billed until they are saved.
 */
function amountsOf(
  { snapshot, earlierAmounts, mayEdit }: FeeViewProps,
  classKeys: string[],
  kinds: readonly ClassFeeKind[],
) {
  const saved: Entries = {}
  const offered: Entries = {}
  for (const kind of kinds) {
    const feeId = snapshot.categories.find(({ key }) => key === kind)?.id ?? ''
    for (const classKey of classKeys) {
      const cell = cellOf(classKey, kind)
      const amount = snapshot.classDefaults.get(classKey)?.[feeId]
      const earlier = earlierAmounts.get(classKey)?.[feeId]
      if (mayEdit && amount === undefined && earlier !== undefined) offered[cell] = earlier
      saved[cell] = amount ?? (cell in offered ? null : 0)
    }
  }
  return { saved, offered }
}

interface SaveOptions {
  done: string
  failed: string
  /** Saves only this class; other edits stay in the form. */
  classKey?: string
  /** Also publishes the plan to all parents of the institute. */
  publishes?: boolean
}

/** The form for the amounts of some kinds of fee in each class. */
export function useClassAmounts(fees: FeeViewProps, kinds: readonly ClassFeeKind[]) {
  const { snapshot, planId, mayEdit } = fees
  const id = useId()
  const toast = useToast()
  const { busy, write } = useWrite('fees')
  const classKeys = listFeeClassKeys(snapshot)
  const { saved, offered } = amountsOf(fees, classKeys, kinds)
  const untouched: Entries = { ...saved, ...offered }
  const keptAs = mayEdit ? `${kinds.join()} fees ${planId}` : undefined
  const form = useFormValues({ id, start: untouched, busy, keptAs })
  const { values, changes } = form
  // An empty cell counts as 0.
  const amountIn = (classKey: string, kind: ClassFeeKind) => values[cellOf(classKey, kind)] ?? 0
  const isChangedIn = (classKey: string, kind: ClassFeeKind) =>
    amountIn(classKey, kind) !== saved[cellOf(classKey, kind)]
  const isRowChanged = (classKey: string) => kinds.some((kind) => isChangedIn(classKey, kind))
  const isChanged = Object.entries(changes).some(([cell, amount]) => (amount ?? 0) !== untouched[cell as EntryName])

  async function send(wanted: string[], publishes: boolean) {
    for (const kind of kinds) {
      const changed = wanted.filter((classKey) => isChangedIn(classKey, kind))
      const amounts = Object.fromEntries(changed.map((classKey) => [classKey, amountIn(classKey, kind)]))
      if (changed.length > 0) await saveClassAmounts({ ...fees, kind, amounts })
    }
    if (publishes) await publishFeePlan(planId, { publishScope: 'institute' })
  }

  async function save({ classKey, publishes = false, ...texts }: SaveOptions) {
    if (!form.check()) return
    const wanted = classKey === undefined ? classKeys : [classKey]
    if (!publishes && !wanted.some(isRowChanged)) return toast('Nothing to save')
    const isSaved = await write(() => send(wanted, publishes), { ...texts, refreshAfterFailure: true })
    if (isSaved) form.startAgain(wanted.flatMap((key) => kinds.map((kind) => cellOf(key, kind))))
  }

  return {
    id,
    busy,
    classKeys,
    values,
    hasOffers: Object.keys(offered).length > 0,
    errors: form.errors,
    change: form.change,
    startAgain: form.startAgain,
    isChanged,
    isRowChanged,
    save: (options: SaveOptions) => void save(options),
  }
}

export type ClassAmountsForm = ReturnType<typeof useClassAmounts>
