import { type ReactNode, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { setNavDirection } from './direction.ts'
import { type ModuleRow, navigationDirection } from './moduleRow.ts'
import { restStage } from './stage.ts'

/** Duration of the slide, and a little more for its last frame. */
const SLIDE_MS = 340 + 40

interface ModuleTransitionProps {
  children: ReactNode
  enabled: boolean
  pathname: string
  row: ModuleRow
}

/** Slides a new module in from the side on which it lies in the row. */
export function ModuleTransition({ children, enabled, pathname, row }: ModuleTransitionProps) {
  const page = useRef<HTMLDivElement>(null)
  const shownPath = useRef(pathname)

  const directionFrom = useEffectEvent((from: string) => {
    const still = !enabled || matchMedia('(prefers-reduced-motion: reduce)').matches
    return still ? 'none' : navigationDirection(from, pathname, row)
  })

  // Before the paint, so that the new page does not flash in place before it slides.
  useLayoutEffect(() => {
    const element = page.current
    if (!element) return
    const direction = directionFrom(shownPath.current)
    shownPath.current = pathname
    restStage(element)
    setNavDirection(direction)
    if (direction === 'none') return

    const slide = `tv-module-enter-${direction}`
    const end = () => {
      element.classList.remove(slide)
      setNavDirection('none')
    }
    element.classList.add(slide)
    const timer = setTimeout(end, SLIDE_MS)
    return () => {
      clearTimeout(timer)
      end()
    }
  }, [pathname])

  return (
    <div ref={page} className="tv-module-transition-root tv-module-swipe-current" data-tv-module-page>
      {children}
    </div>
  )
}
