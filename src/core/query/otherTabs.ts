import type { Changes } from './invalidate.ts'

// One channel for sending and receiving, because a channel does not receive its own messages.
const tabs = typeof window === 'undefined' ? null : new BroadcastChannel('tavrin-admin-writes')

/** Tells the browser's other tabs what a write has changed. */
export function tellOtherTabs(changed: Changes) {
  tabs?.postMessage(changed)
}

/** Calls back when another tab has changed something. Returns a function that stops it. */
export function followWritesOfOtherTabs(follow: (changed: Changes) => void) {
  const onMessage = ({ data }: MessageEvent<Changes>) => follow(data)
  tabs?.addEventListener('message', onMessage)
  return () => tabs?.removeEventListener('message', onMessage)
}
