import { createStore } from '../store.ts'

type PushPermissionStatus = 'unknown' | 'granted' | 'denied' | 'unsupported'

const status = createStore<PushPermissionStatus>('unknown')

export const getPushPermissionRecoveryStatus = status.get
export const setPushPermissionRecoveryStatus = status.set

/** Calls the listener with the current value at once, then after every change. */
export function subscribePushPermissionRecovery(listener: (status: PushPermissionStatus) => void) {
  listener(status.get())
  return status.subscribe(listener)
}
