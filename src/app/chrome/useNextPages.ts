import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { scheduleIdleTask } from '../../core/idleTask.ts'
import type { NavItem } from '../../core/navigation.ts'
import { fetchPageFile } from '../../shell/frame/fetchPageFile.ts'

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
      cancel = scheduleIdleTask(() => void fetchPageFile(router, next.to).then(fetchNext))
    }
    fetchNext()
    return () => {
      waiting.length = 0
      cancel()
    }
  }, [router, modules])
}
