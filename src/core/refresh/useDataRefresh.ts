import { type Dispatch, type SetStateAction, useState, useSyncExternalStore } from 'react'
import { getDataRefreshGeneration, getDataRefreshState, subscribeDataRefresh } from './dataRefresh.ts'

export const useDataRefreshState = () => useSyncExternalStore(subscribeDataRefresh, getDataRefreshState)
export const useDataRefreshGeneration = () => useSyncExternalStore(subscribeDataRefresh, getDataRefreshGeneration)

/** For effects that load: the key changes with the user's refresh and with the screen's own counter. */
export function useDataRefreshKey(): [key: number, setCounter: Dispatch<SetStateAction<number>>] {
  const [counter, setCounter] = useState(0)
  // The step keeps the two from making up for each other.
  return [counter + 1_000_000 * useDataRefreshGeneration(), setCounter]
}
