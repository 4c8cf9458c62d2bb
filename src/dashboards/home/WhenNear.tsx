import { type ReactNode, useCallback, useState } from 'react'

/** These come at once when the page is opened again, so that the way back finds its place. */
const opened = new Set<string>()

interface WhenNearProps {
  name: string
  /** About as high as the children will be. */
  height: string
  children: ReactNode
}

/** Draws its children, and lets them read their data, once they come close to the window. */
export function WhenNear({ name, height, children }: WhenNearProps) {
  const [isNear, setIsNear] = useState(() => opened.has(name))
  const watch = useCallback(
    (place: HTMLDivElement | null) => {
      if (!place) return
      const observer = new IntersectionObserver(
        (entries) => {
          if (!entries.some(({ isIntersecting }) => isIntersecting)) return
          opened.add(name)
          setIsNear(true)
        },
        // The page scrolls inside the frame, not the window.
        { root: place.closest('main'), rootMargin: '100px 0px' },
      )
      observer.observe(place)
      return () => observer.disconnect()
    },
    [name],
  )
  return isNear ? children : <div ref={watch} style={{ minBlockSize: height }} />
}
