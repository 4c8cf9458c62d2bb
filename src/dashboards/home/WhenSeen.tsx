import { type ReactNode, useCallback, useState } from 'react'

/** These come at once when the page is opened again, so that the way back finds its place. */
const opened = new Set<string>()

interface WhenSeenProps {
  name: string
  /** About as high as the children will be. */
  height: string
  children: ReactNode
}

/** Draws its children, and lets them read their data, once their place is on screen. */
export function WhenSeen({ name, height, children }: WhenSeenProps) {
  const [isSeen, setIsSeen] = useState(() => opened.has(name))
  const watch = useCallback(
    (place: HTMLDivElement | null) => {
      if (!place) return
      const observer = new IntersectionObserver(
        (entries) => {
          if (!entries.some(({ isIntersecting }) => isIntersecting)) return
          opened.add(name)
          setIsSeen(true)
        },
        // The page scrolls inside the frame, not the window.
        { root: place.closest('main') },
      )
      observer.observe(place)
      return () => observer.disconnect()
    },
    [name],
  )
  return isSeen ? children : <div ref={watch} style={{ minBlockSize: height }} />
}
