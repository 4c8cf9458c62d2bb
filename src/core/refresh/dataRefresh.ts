import { createStore } from '../store.ts'

/** A refresh that the user asked for. Whatever depends on the generation loads anew when it changes. */
interface DataRefreshState {
  generation: number
  phase: 'idle' | 'refreshing'
  lastRefreshedAt: number | null
}

/** Long enough to be seen. */
const SHOWN_MS = 450

const store = createStore<DataRefreshState>({ generation: 0, phase: 'idle', lastRefreshedAt: null })
let running: Promise<void> | null = null

export const getDataRefreshState = store.get
export const subscribeDataRefresh = store.subscribe
export const getDataRefreshGeneration = () => store.get().generation

/** A second call during a refresh joins it. */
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
