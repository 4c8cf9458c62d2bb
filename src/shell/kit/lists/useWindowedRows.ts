import { type UIEvent, useCallback, useState } from 'react'
import { usePrinting } from '../usePrinting.ts'

export interface RowWindow {
  /** First row to draw, and the one after the last. */
  first: number
  end: number
}

/** Which of `count` rows of one height are near the visible part of their scroll area. */
export function rowsInView(
  offset: number,
  viewHeight: number,
  { count, rowHeight, overscan }: { count: number; rowHeight: number; overscan: number },
): RowWindow {
  // A list that has become shorter leaves the scroll area below its end for a moment.
  const top = Math.min(offset, Math.max(0, count * rowHeight - viewHeight))
  const first = Math.max(0, Math.floor(top / rowHeight) - overscan)
  return { first, end: Math.min(count, first + Math.ceil(viewHeight / rowHeight) + 2 * overscan) }
}

/**
 * Draws only the rows of a long list that are near the window. Give `area` to the scrolling element, and keep
 * `before` and `after` free above and below the rows, in pixels. Every row must be `rowHeight` pixels high.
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
  /** Of the visible part, until it is measured. A good guess saves drawing twice. */
  likelyHeight?: number
}) {
  const [viewHeight, setViewHeight] = useState(likelyHeight)
  // Counted in whole rows, so that scrolling within a row draws nothing anew.
  const [row, setRow] = useState(0)

  const ref = useCallback(
    (area: HTMLElement | null) => {
      if (!area) return
      const observer = new ResizeObserver(() => setViewHeight(area.clientHeight || likelyHeight))
      observer.observe(area)
      return () => observer.disconnect()
    },
    [likelyHeight],
  )

  const isPrinting = usePrinting()
  const { first, end } = isPrinting
    ? { first: 0, end: count }
    : rowsInView(row * rowHeight, viewHeight, { count, rowHeight, overscan })
  return {
    first,
    end,
    before: first * rowHeight,
    after: Math.max(0, (count - end) * rowHeight),
    area: {
      ref,
      onScroll: (event: UIEvent<HTMLElement>) => setRow(Math.floor(event.currentTarget.scrollTop / rowHeight)),
    },
  }
}
