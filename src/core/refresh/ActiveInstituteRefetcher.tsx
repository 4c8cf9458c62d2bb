import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef } from 'react'
import { useInstituteContext } from '../institute/InstituteContext.tsx'
import { isDeviceOnline } from '../online.ts'
import { listenUntil, phone } from '../phoneBridge.ts'
import { isNativeShell } from '../platform.ts'
import { invalidateAdminSoftRefresh, readChangedAgain, readFutureAgain } from '../query/invalidate.ts'
import { followWritesOfOtherTabs } from '../query/otherTabs.ts'
import { MINUTE_MS } from '../timing/durations.ts'
import { isRecent } from '../timing/recent.ts'
import { getDataRefreshGeneration, subscribeDataRefresh } from './dataRefresh.ts'

const RESUME_REFETCH_MIN_INTERVAL_MS = 45_000

/** Refetches what is on screen when the user asks for it or returns to the application. */
export function ActiveInstituteRefetcher() {
  const client = useQueryClient()
  const { activeInstituteId } = useInstituteContext()
  const lastResumeAt = useRef(0)
  const seenGeneration = useRef(getDataRefreshGeneration())

  const followRefresh = useEffectEvent(() => {
    const generation = getDataRefreshGeneration()
    // Offline, do not mark the refresh as done, so that it is made up for when the refresh state next changes while
    // online.
    if (!isDeviceOnline() || generation === seenGeneration.current) return
    seenGeneration.current = generation
    void invalidateAdminSoftRefresh(client, activeInstituteId)
  })

  const resume = useEffectEvent(() => {
    void readFutureAgain(client)
    const isTooSoon = isRecent(lastResumeAt.current, RESUME_REFETCH_MIN_INTERVAL_MS)
    if (!isDeviceOnline() || isTooSoon || document.visibilityState === 'hidden') return
    lastResumeAt.current = Date.now()
    void invalidateAdminSoftRefresh(client, activeInstituteId)
  })

  useEffect(() => subscribeDataRefresh(() => followRefresh()), [])
  useEffect(() => followWritesOfOtherTabs((changed) => void readChangedAgain(client, changed)), [client])
  // The clock may be set while the page stays in front.
  useEffect(() => {
    const timer = setInterval(() => void readFutureAgain(client), MINUTE_MS)
    return () => clearInterval(timer)
  }, [client])

  useEffect(() => {
    const ended = new AbortController()
    const { signal } = ended
    window.addEventListener('focus', () => resume(), { signal })
    document.addEventListener('visibilitychange', () => resume(), { signal })
    if (isNativeShell()) {
      void phone.app().then(({ App }) => listenUntil(signal, [App.addListener('resume', () => resume())]))
    }
    return () => ended.abort()
  }, [])

  return null
}
