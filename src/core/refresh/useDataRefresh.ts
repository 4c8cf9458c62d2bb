import { useSyncExternalStore } from 'react'
import { getDataRefreshGeneration, getDataRefreshState, subscribeDataRefresh } from './dataRefresh.ts'

export const useDataRefreshState = () => useSyncExternalStore(subscribeDataRefresh, getDataRefreshState)
export const useDataRefreshGeneration = () => useSyncExternalStore(subscribeDataRefresh, getDataRefreshGeneration)
