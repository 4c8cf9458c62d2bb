import { createStore } from '../store.ts'

/**
 * A refresh requested by the user. `generation` increases with each one, and everything that depends on it loads again.
 */
interface DataRefreshState {
  generation: number
  phase: 'idle' | 'refreshing'
  lastRefreshedAt: number | null
}

/** The refresh indicator stays at least this long, so that the user sees it. */
const SHOWN_MS = 450

const store = createStore<DataRefreshState>({ generation: 0, phase: 'idle', lastRefreshedAt: null })
let running: Promise<void> | null = null

export const getDataRefreshState = store.get
export const subscribeDataRefresh = store.subscribe
export const getDataRefreshGeneration = () => store.get().generation

/** Starts a refresh. If one is already running, returns the promise of that refresh. */
export function requestDataRefresh(): Promise<void> {
  running ??= refresh()
  return running
}

async function refresh() {
  const { generation, lastRefreshedAt } = store.get()
  store.set({ generation: generation + 1, phase: 'refreshing', lastRefreshedAt })
  await new Promise((resolve) => setTimeout(resolve, SHOWN_MS))
  running = null
  store.set({ generation: generation + 1, phase: 'idle', lastRefreshedAt: Date.now() })
}
