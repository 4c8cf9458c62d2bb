import { useSyncExternalStore } from 'react'
import { createStore } from '../core/store.ts'

/** How many of the recent school alerts are emergencies: the menu marks its Alerts entry with it. */
const count = createStore(0)

export const setEmergencyAlertCount = count.set
export const useEmergencyAlertCount = () => useSyncExternalStore(count.subscribe, count.get)
