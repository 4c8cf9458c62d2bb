import type { QueryClient } from '@tanstack/react-query'
import type { AdminQueryKey } from './keys.ts'

// One for both ways: a channel does not hear itself.
const tabs = typeof window === 'undefined' ? null : new BroadcastChannel('tavrin-admin-writes')

/** Says in the other tabs of this browser what a write here has made stale. */
export function tellOtherTabs(queryKey: AdminQueryKey) {
  tabs?.postMessage(queryKey)
}

/** Reads again what another tab has changed. The answer ends it. */
export function followWritesOfOtherTabs(client: QueryClient) {
  const follow = ({ data }: MessageEvent<AdminQueryKey>) => void client.invalidateQueries({ queryKey: data })
  tabs?.addEventListener('message', follow)
  return () => tabs?.removeEventListener('message', follow)
}
