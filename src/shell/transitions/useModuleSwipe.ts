import { type RefObject, useEffect, useEffectEvent } from 'react'
import { adjacentModulePath, type ModuleRow, moduleIndex } from './moduleRow.ts'
import { dragStage, findStage, restStage, snapStageBack } from './stage.ts'
import { commitsSwipe, dragAxis, dragOffset, ignoresSwipe } from './swipeGesture.ts'

interface ModuleSwipe {
  containerRef: RefObject<HTMLElement | null>
  enabled: boolean
  pathname: string
  row: ModuleRow
  onNavigate: (path: string) => void
  /** Called while the finger moves towards this module, so that it can be preloaded. */
  onApproach: (path: string) => void
  /** Called for a swipe back from the first module, which has none before it. */
  onSwipePrevFromFirst: () => void
}

interface Drag {
  x: number
  y: number
  startedAt: number
  horizontal: boolean
}

/** Lets a finger drag the page sideways to the next or previous module of the row. */
export function useModuleSwipe({
  containerRef,
  enabled,
  pathname,
  row,
  onNavigate,
  onApproach,
  onSwipePrevFromFirst,
}: ModuleSwipe) {
  const hasNeighbour = useEffectEvent((dx: number) => {
    const index = moduleIndex(pathname, row)
    return dx > 0 ? index >= 0 : index < row.length - 1
  })
  const onRow = useEffectEvent(() => moduleIndex(pathname, row) !== -1)
  const approach = useEffectEvent((dx: number) => {
    const destination = adjacentModulePath(pathname, row, dx > 0 ? -1 : 1)
    if (destination) onApproach(destination)
  })
  const finish = useEffectEvent((stage: HTMLElement, dx: number) => {
    const step = dx > 0 ? -1 : 1
    const destination = adjacentModulePath(pathname, row, step)
    if (destination) {
      restStage(stage)
      onNavigate(destination)
      return
    }
    snapStageBack(stage)
    if (step === -1 && onRow()) onSwipePrevFromFirst()
  })

  useEffect(() => {
    const container = containerRef.current
    if (!container || !enabled) return
    let drag: Drag | null = null

    const start = (event: TouchEvent) => {
      const [finger] = event.touches
      if (!finger || event.touches.length > 1) return
      drag = { x: finger.clientX, y: finger.clientY, startedAt: event.timeStamp, horizontal: false }
      followRemovedTarget(event.target)
    }

    // A list that loads during the drag may replace the touched element. The browser then sends touch events only to
    // the removed element, so listen there as well.
    const followRemovedTarget = (target: EventTarget | null) => {
      if (!(target instanceof Node)) return
      const lifted = new AbortController()
      const handlers: Record<string, (event: TouchEvent) => void> = { touchmove: move, touchend: end }
      for (const name of ['touchmove', 'touchend', 'touchcancel']) {
        const follow = (event: Event) => {
          if (!target.isConnected) (handlers[name] ?? cancel)(event as TouchEvent)
          if (name !== 'touchmove') lifted.abort()
        }
        target.addEventListener(name, follow, { signal: lifted.signal })
      }
    }

    const move = (event: TouchEvent) => {
      const [finger] = event.touches
      const stage = findStage(container)
      if (!drag || !finger || !stage || event.touches.length > 1) return
      const dx = finger.clientX - drag.x
      if (!drag.horizontal) {
        const axis = dragAxis(dx, finger.clientY - drag.y)
        if (axis === 'open') return
        if (axis === 'vertical' || ignoresSwipe(event.target, container)) {
          drag = null
          return
        }
        drag.horizontal = true
        approach(dx)
      }
      if (event.cancelable) event.preventDefault()
      if (onRow()) dragStage(stage, dragOffset(dx, hasNeighbour(dx)), container.clientWidth)
    }

    const end = (event: TouchEvent) => {
      const [finger] = event.changedTouches
      const stage = findStage(container)
      if (drag?.horizontal && finger && stage) {
        const dx = finger.clientX - drag.x
        if (commitsSwipe(dx, event.timeStamp - drag.startedAt)) finish(stage, dx)
        else snapStageBack(stage)
      }
      drag = null
    }

    const cancel = () => {
      drag = null
      const stage = findStage(container)
      if (stage) snapStageBack(stage)
    }

    container.classList.add('tv-swipe-nav-region')
    container.addEventListener('touchstart', start, { passive: true })
    // Not passive: once the page follows the finger, the browser must not scroll as well.
    container.addEventListener('touchmove', move, { passive: false })
    container.addEventListener('touchend', end, { passive: true })
    container.addEventListener('touchcancel', cancel, { passive: true })
    return () => {
      container.classList.remove('tv-swipe-nav-region')
      container.removeEventListener('touchstart', start)
      container.removeEventListener('touchmove', move)
      container.removeEventListener('touchend', end)
      container.removeEventListener('touchcancel', cancel)
      const stage = findStage(container)
      if (stage) restStage(stage)
    }
  }, [containerRef, enabled])
}
