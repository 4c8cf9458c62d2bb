const underWay = new Set<Promise<unknown>>()

/** Counts a change as under way from the press of its button until its result is known, with all requests between. */
export function followChange<Result>(change: Promise<Result>): Promise<Result> {
  underWay.add(change)
  const forget = () => void underWay.delete(change)
  change.then(forget, forget)
  return change
}

/** Resolves when no change is under way any more. */
export async function changesSettled() {
  // A change may have started another one, such as the entry of a certificate in the ledger.
  while (underWay.size > 0) await Promise.allSettled(underWay)
}
