import { RefreshCw } from 'lucide-react'
import { type ReactNode, type RefObject, useEffect, useState } from 'react'
import { requestDataRefresh } from '../../core/refresh/dataRefresh.ts'
import { useDataRefreshState } from '../../core/refresh/useDataRefresh.ts'

const PULL_REFRESH_MAX_PX = 110
const PULL_REFRESH_RELEASE_PX = 72
const REFRESHING_PX = 36
/** Strip height per pixel of finger travel. Less than 1, so that the page seems to resist. */
const PULL_FACTOR = 0.45
const TOP_TOLERANCE_PX = 2
const START_PX = 8
/** Once the finger has moved this far, the page no longer scrolls. The strip appears when it is higher than this. */
const CLEAR_PULL_PX = 12

interface PullToRefreshProps {
  scrollRef: RefObject<HTMLElement | null>
  /** Whether pulling refreshes the data. By default only on touch screens and in the phone shell. */
  enabled?: boolean
  children: ReactNode
}

const isTouchDevice = () =>
  matchMedia('(pointer: coarse)').matches || document.documentElement.dataset.tvNative !== undefined

export function PullToRefresh({ scrollRef, enabled = isTouchDevice(), children }: PullToRefreshProps) {
  const pulled = usePull(scrollRef, enabled)
  const refreshing = useDataRefreshState().phase === 'refreshing'
  const released = pulled >= PULL_REFRESH_RELEASE_PX
  const height = refreshing ? Math.max(pulled, REFRESHING_PX) : pulled > CLEAR_PULL_PX ? pulled : 0
  return (
    <>
      <div className="tv-pull" style={{ blockSize: height }} aria-live="polite" aria-busy={refreshing}>
        {height > 0 && (
          <div className={`tv-pull__pill ${refreshing || released ? 'tv-pull__pill--ready' : ''}`}>
            <RefreshCw aria-hidden="true" />
            {refreshing ? 'Updating…' : released ? 'Release to update' : 'Pull to update'}
          </div>
        )}
      </div>
      {children}
    </>
  )
}

/** Whether the page and everything else under the finger is scrolled to its top. If not, the finger is scrolling. */
function isAtTop(area: HTMLElement, target: EventTarget | null) {
  for (let element = target; element instanceof Element; element = element.parentElement) {
    if (element.scrollTop > TOP_TOLERANCE_PX) return false
    if (element === area) break
  }
  return true
}

/** Height of the strip while a finger pulls down from the top of the scroll area. */
function usePull(scrollRef: RefObject<HTMLElement | null>, enabled: boolean) {
  const [distance, setDistance] = useState(0)

  useEffect(() => {
    const area = scrollRef.current
    if (!area || !enabled) return
    let startY: number | null = null
    let pulled = 0
    const pullTo = (px: number) => {
      pulled = px
      setDistance(px)
    }
    const fingerY = (event: TouchEvent) => event.touches[0]?.clientY ?? 0

    const start = (event: TouchEvent) => {
      startY = isAtTop(area, event.target) ? fingerY(event) : null
    }
    const move = (event: TouchEvent) => {
      if (startY === null) return
      if (area.scrollTop > TOP_TOLERANCE_PX) return pullTo(0)
      const travel = fingerY(event) - startY
      if (travel <= START_PX) return
      pullTo(Math.min(PULL_REFRESH_MAX_PX, travel * PULL_FACTOR))
      if (travel > CLEAR_PULL_PX) event.preventDefault()
    }
    const end = () => {
      const due = pulled >= PULL_REFRESH_RELEASE_PX
      startY = null
      pullTo(0)
      if (due) void requestDataRefresh()
    }

    area.addEventListener('touchstart', start, { passive: true })
    // React's own touch handlers are passive, so they could not keep the page from scrolling.
    area.addEventListener('touchmove', move, { passive: false })
    area.addEventListener('touchend', end)
    area.addEventListener('touchcancel', end)
    return () => {
      area.removeEventListener('touchstart', start)
      area.removeEventListener('touchmove', move)
      area.removeEventListener('touchend', end)
      area.removeEventListener('touchcancel', end)
    }
  }, [scrollRef, enabled])

  return distance
}
