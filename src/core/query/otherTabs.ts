import type { Changes } from './invalidate.ts'

// One for both ways: a channel does not hear itself.
const tabs = typeof window === 'undefined' ? null : new BroadcastChannel('tavrin-admin-writes')

/** Says in the other tabs of this browser what a write here has changed. */
export function tellOtherTabs(changed: Changes) {
  tabs?.postMessage(changed)
}

/** Hears what other tabs have changed. The answer ends it. */
export function followWritesOfOtherTabs(follow: (changed: Changes) => void) {
  const onMessage = ({ data }: MessageEvent<Changes>) => follow(data)
  tabs?.addEventListener('message', onMessage)
  return () => tabs?.removeEventListener('message', onMessage)
}
