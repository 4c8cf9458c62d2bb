import { useCallback, useState } from 'react'
import { usePrinting } from '../usePrinting.ts'
import { scrollAreaOf, scrolledPast } from './scrollArea.ts'

interface RowWindow {
  /** `first` is the index of the first row to render, `end` that of the row after the last one. */
  first: number
  end: number
}

/** Returns which of `count` rows, all `rowHeight` pixels high, are near the visible part of their scroll area. */
export function rowsInView(
  offset: number,
  viewHeight: number,
  { count, rowHeight, overscan }: { count: number; rowHeight: number; overscan: number },
): RowWindow {
  // When a list gets shorter, its scroll area is briefly scrolled past the end.
  const top = Math.min(offset, Math.max(0, count * rowHeight - viewHeight))
  const first = Math.max(0, Math.floor(top / rowHeight) - overscan)
  return { first, end: Math.min(count, first + Math.ceil(viewHeight / rowHeight) + 2 * overscan) }
}

/**
 * Renders only the rows of a long list that are near the window. Use `area` as the `ref` of the element around them,
 * whether it scrolls itself or with its page, and keep `before` and `after` pixels free above and below the rows. Every
 * row must be `rowHeight` pixels high.
 */
export function useWindowedRows({
  count,
  rowHeight,
  overscan = 8,
  likelyHeight = 480,
}: {
  count: number
  rowHeight: number
  overscan?: number
  /** Height of the visible part until it is measured. A good guess saves a second render. */
  likelyHeight?: number
}) {
  const [viewHeight, setViewHeight] = useState(likelyHeight)
  // Index of the row at the upper edge. Not the pixels scrolled, so that scrolling within a row causes no re-render.
  const [row, setRow] = useState(0)

  const area = useCallback(
    (list: HTMLElement | null) => {
      if (!list) return
      let scrolled: Element | undefined
      const follow = () => setRow(Math.max(0, Math.floor(scrolledPast(list, scrolled!) / rowHeight)))
      // A `ResizeObserver` also reports the first layout, so nothing has to be measured before.
      const observer = new ResizeObserver(() => {
        const next = scrollAreaOf(list)
        if (next !== scrolled) {
          scrolled?.removeEventListener('scroll', follow)
          next.addEventListener('scroll', follow, { passive: true })
          observer.observe(next)
          scrolled = next
        }
        setViewHeight(next.clientHeight || likelyHeight)
        follow()
      })
      observer.observe(list)
      return () => {
        observer.disconnect()
        scrolled?.removeEventListener('scroll', follow)
      }
    },
    [likelyHeight, rowHeight],
  )

  const isPrinting = usePrinting()
  const { first, end } = isPrinting
    ? { first: 0, end: count }
    : rowsInView(row * rowHeight, viewHeight, { count, rowHeight, overscan })
  return { first, end, before: first * rowHeight, after: Math.max(0, (count - end) * rowHeight), area }
}
