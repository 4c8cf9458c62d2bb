/**
 * Runs `work` when no other tab runs work under the same name, in the order of the calls. Browsers offer such locks
 * only on secure pages; elsewhere the lock applies only within this page.
 */
export function withTabLock<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const locks = globalThis.navigator?.locks
  return locks ? locks.request(name, work) : withPageLock(name, work)
}

/** Like `withTabLock`, but does nothing if the lock is taken. */
export async function ifTabLockFree(name: string, work: () => Promise<void>): Promise<void> {
  const locks = globalThis.navigator?.locks
  if (locks) await locks.request(name, { ifAvailable: true }, (lock) => (lock ? work() : undefined))
  else if (!turns.has(name)) await withPageLock(name, work)
}

const turns = new Map<string, Promise<unknown>>()

async function withPageLock<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const turn = (turns.get(name) ?? Promise.resolve()).then(work, work)
  turns.set(name, turn)
  try {
    return await turn
  } finally {
    if (turns.get(name) === turn) turns.delete(name)
  }
}
