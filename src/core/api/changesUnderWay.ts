const underWay = new Set<Promise<unknown>>()

/** Counts a change as under way from the press of its button until its result is known, with all requests between. */
export function followChange<Result>(change: Promise<Result>): Promise<Result> {
  underWay.add(change)
  const forget = () => void underWay.delete(change)
  change.then(forget, forget)
  return change
}

/** Resolves when no change is under way any more. */
export const changesSettled = () => Promise.allSettled(underWay)
