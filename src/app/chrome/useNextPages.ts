import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import type { NavItem } from '../../core/pages/navigation.ts'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import { fetchPageFile } from '../../shell/frame/fetchPageFile.ts'

/**
 * Loads the code of the section's modules while the page is idle. Phones need this, because they have no hover that
 * could start the loading before a tap.
 */
export function useNextPages(modules: readonly NavItem[]) {
  const router = useRouter()
  useEffect(() => {
    const waiting = [...modules]
    let cancel = () => {}
    // One at a time, so that a page that the user opens does not wait for all of them.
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
