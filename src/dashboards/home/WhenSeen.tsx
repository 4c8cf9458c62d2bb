import { type ReactNode, useCallback, useDeferredValue, useState } from 'react'
import { usePainted } from '../../shell/kit/usePainted.ts'
import { usePrinting } from '../../shell/kit/usePrinting.ts'

interface Place {
  /** Last measured height in pixels. */
  height?: number
  /** Whether the section started below the visible area. */
  isFar: boolean
}

/** Sections already opened. They render immediately on the next visit, so that the scroll position can be restored. */
const opened = new Map<string, Place>()

/**
 * Delay before sections with `isLight` render without scrolling. By then, most phones have loaded the top of the page.
 */
const AT_THE_LATEST_MS = 2000

interface WhenSeenProps {
  name: string
  /** Approximate height of the children, reserved until they render. */
  height: string
  /**
   * If true, the children render after a short delay even if the user has not scrolled to them, so that screen readers
   * find them. For content with cheap requests.
   */
  isLight?: boolean
  children: ReactNode
}

/**
 * Renders its children, and so starts their requests, only once they scroll into view or the user presses a key that
 * may jump to them.
 */
export function WhenSeen({ name, height, isLight = false, children }: WhenSeenProps) {
  const isPrinting = usePrinting()
  const [known] = useState(() => opened.get(name))
  const [isSeen, setIsSeen] = useState(known !== undefined)
  // On a repeat visit, paint the visible area before rendering sections below it.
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
      // Tab and the browser's search would skip content that is not rendered yet.
      const onKey = ({ key, ctrlKey, metaKey }: KeyboardEvent) => {
        if (key === 'Tab' || (key === 'f' && (ctrlKey || metaKey))) open()
      }
      window.addEventListener('keydown', onKey)
      // Printing can't wait for the section, so load it for the next attempt.
      window.addEventListener('afterprint', open)
      return () => {
        observer.disconnect()
        clearTimeout(timer)
        window.removeEventListener('keydown', onKey)
        window.removeEventListener('afterprint', open)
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

  if (!isSeen) {
    return (
      <div ref={watch} style={{ minBlockSize: isPrinting ? 0 : height }}>
        {isPrinting && (
          <p className="tv-text-small">A part of this page was not loaded yet. To include it, print again.</p>
        )}
      </div>
    )
  }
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
