/**
 * Runs the work while no other tab of this browser runs work of the same name. Browsers offer such locks only on secure
 * pages; elsewhere the work simply runs.
 */
export function withTabLock<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  const locks = globalThis.navigator?.locks
  return locks ? locks.request(name, work) : work()
}

/** Like `withTabLock`, but does nothing when work of this name is going on. */
export async function ifTabLockFree(name: string, work: () => Promise<void>): Promise<void> {
  const locks = globalThis.navigator?.locks
  if (!locks) await work()
  else await locks.request(name, { ifAvailable: true }, (lock) => (lock ? work() : undefined))
}
