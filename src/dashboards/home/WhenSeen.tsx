import { type ReactNode, useCallback, useDeferredValue, useState } from 'react'
import { usePainted } from '../../shell/kit/usePainted.ts'

interface Place {
  /** In pixels, as it was last. */
  height?: number
  /** Below the first screen. */
  isFar: boolean
}

/** These come by themselves when the page is opened again, so that the way back finds its place. */
const opened = new Map<string, Place>()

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
  const [known] = useState(() => opened.get(name))
  const [isSeen, setIsSeen] = useState(known !== undefined)
  // Opened again, the first screen is painted before the rest is drawn.
  const isPainted = usePainted(!known?.isFar)
  const isDrawn = useDeferredValue(isSeen && isPainted)

  const watch = useCallback(
    (place: HTMLDivElement | null) => {
      if (!place) return
      let isFar = false
      const open = () => {
        opened.set(name, { isFar })
        setIsSeen(true)
      }
      const observer = new IntersectionObserver(
        (entries) => {
          if (entries.some(({ isIntersecting }) => isIntersecting)) open()
          else isFar = true
        },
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

  const keepHeight = useCallback(
    (place: HTMLDivElement | null) => {
      if (!place) return
      const observer = new ResizeObserver(([entry]) => {
        const last = opened.get(name)
        if (entry && last) last.height = entry.contentRect.height
      })
      observer.observe(place)
      return () => observer.disconnect()
    },
    [name],
  )

  if (!isSeen) return <div ref={watch} style={{ minBlockSize: height }} />
  return (
    <div
      ref={keepHeight}
      className="tv-when-seen"
      style={isDrawn ? undefined : { minBlockSize: known?.height ?? height }}
    >
      {isDrawn && children}
    </div>
  )
}
