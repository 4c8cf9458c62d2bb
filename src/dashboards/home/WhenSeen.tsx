import { type ReactNode, useCallback, useState } from 'react'

/** These come at once when the page is opened again, so that the way back finds its place. */
const opened = new Set<string>()

/** By then the top of the page has its data, on most phones. */
const AT_THE_LATEST_MS = 2000

interface WhenSeenProps {
  name: string
  /** About as high as the children will be. */
  height: string
  /** Comes soon in any case, so that screen readers find it: for what costs the service next to nothing. */
  isLight?: boolean
  children: ReactNode
}

/** Draws its children, and lets them read their data, once their place is on screen or a key may lead there. */
export function WhenSeen({ name, height, isLight = false, children }: WhenSeenProps) {
  const [isSeen, setIsSeen] = useState(() => opened.has(name))
  const watch = useCallback(
    (place: HTMLDivElement | null) => {
      if (!place) return
      const open = () => {
        opened.add(name)
        setIsSeen(true)
      }
      const observer = new IntersectionObserver(
        (entries) => entries.some(({ isIntersecting }) => isIntersecting) && open(),
        // The page scrolls inside the frame, not the window.
        { root: place.closest('main') },
      )
      observer.observe(place)
      const timer = isLight ? setTimeout(open, AT_THE_LATEST_MS) : undefined
      // Neither the focus nor the browser's search may pass by what isn't there yet.
      const onKey = ({ key, ctrlKey, metaKey }: KeyboardEvent) => {
        if (key === 'Tab' || (key === 'f' && (ctrlKey || metaKey))) open()
      }
      window.addEventListener('keydown', onKey)
      return () => {
        observer.disconnect()
        clearTimeout(timer)
        window.removeEventListener('keydown', onKey)
      }
    },
    [name, isLight],
  )
  return isSeen ? children : <div ref={watch} style={{ minBlockSize: height }} />
}
