import { useSyncExternalStore } from 'react'
import { createStore } from '../core/store.ts'

/** Number of recent emergency alerts, shown beside Alerts in the menu. */
const count = createStore(0)

export const setEmergencyAlertCount = count.set
export const useEmergencyAlertCount = () => useSyncExternalStore(count.subscribe, count.get)
