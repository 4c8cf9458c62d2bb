import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { scheduleIdleTask } from '../../core/idleTask.ts'
import type { NavItem } from '../../core/navigation.ts'
import { isDeviceOnline } from '../../core/online.ts'

/** Fetches the files of the modules at hand while nobody waits for them: a phone announces no press by hovering. */
export function useNextPages(modules: readonly NavItem[]) {
  const router = useRouter()
  useEffect(() => {
    const waiting = [...modules]
    let cancel = () => {}
    // One at a time: a press must not queue behind them.
    const fetchNext = () => {
      const next = waiting.shift()
      if (!next) return
      cancel = scheduleIdleTask(() => {
        // Some browsers remember a failure for good.
        if (!isDeviceOnline()) return
        // The page says so itself when it cannot be had.
        const ignore = () => {}
        void Promise.resolve(router.loadRouteChunk(router.routesByPath[next.to])).catch(ignore).then(fetchNext)
      })
    }
    fetchNext()
    return () => {
      waiting.length = 0
      cancel()
    }
  }, [router, modules])
}
