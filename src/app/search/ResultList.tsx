/*
 * Draws the search results as a virtual list. The groups become one flat array in which a heading
 * takes a row just like an item, so an index times the row height gives a row's place. The scroll
 * offset in state picks the slice to mount, while the inner box keeps the height of all rows. When
 * the active row changes, the effect moves the list's scroll offset, and the resulting scroll
 * event renders the new slice.
 */
import { type RefObject, useLayoutEffect, useState } from 'react'
import type { SearchGroup, SearchItem } from './items.ts'

/** Row height in rem, as in the style sheet, so that it grows with the text size. */
const ROW_REM = 2.5
const SPARE_ROWS = 6

interface ResultListProps {
  groups: readonly SearchGroup[]
  active: SearchItem | undefined
  listRef: RefObject<HTMLDivElement | null>
  onChoose: (item: SearchItem) => void
  onPoint: (item: SearchItem) => void
}

/** Renders only the rows in view, because thousands may match. */
export function ResultList({ groups, active, listRef, onChoose, onPoint }: ResultListProps) {
  // In pixels, as scroll offsets are: 40 at a root font size of 16px.
  const [rowHeight] = useState(() => ROW_REM * Number.parseFloat(getComputedStyle(document.documentElement).fontSize))
  const [scrollTop, setScrollTop] = useState(0)
  const rows = groups.flatMap(({ heading, items }) => [heading, ...items])
  // Compares by identity, so `active` must be the very object in `groups`. With -1 the list stays
  // where it is.
  const activeRow = active ? rows.indexOf(active) : -1

  useLayoutEffect(() => {
    const list = listRef.current
    if (!list || activeRow === -1) return
    const top = activeRow * rowHeight
    // Also scroll the row above into view, which may be the heading.
    if (top - rowHeight < list.scrollTop) list.scrollTop = top - rowHeight
    else if (top + rowHeight > list.scrollTop + list.clientHeight) list.scrollTop = top + rowHeight - list.clientHeight
  }, [activeRow, rowHeight, listRef])

  // With rows of 40px and an offset of 1000, `first` is 25 - 6 = 19 and `last` is 19 + 11 + 12 =
  // 42, so rows 19 to 41 are mounted.
  const first = Math.max(0, Math.floor(scrollTop / rowHeight) - SPARE_ROWS)
  const last = first + Math.ceil(420 / rowHeight) + 2 * SPARE_ROWS
  return (
    <div
      ref={listRef}
      id="tv-search-results"
      role="listbox"
      tabIndex={-1}
      aria-label="Results"
      className="tv-search__list"
      onScroll={(event) => setScrollTop(event.currentTarget.scrollTop)}
    >
      <div role="presentation" className="tv-search__rows" style={{ blockSize: rows.length * rowHeight }}>
        {rows.slice(first, last).map((row, index) => {
          // `index` counts within the slice, so `first` turns it back into the place among all
          // rows.
          const position = { insetBlockStart: (first + index) * rowHeight }
          if (typeof row === 'string') {
            return (
              <p key={row} role="presentation" className="tv-search__heading" style={position}>
                {row}
              </p>
            )
          }
          const Icon = row.icon
          return (
            <button
              key={row.id}
              type="button"
              id={row.id}
              role="option"
              tabIndex={-1}
              aria-selected={row === active}
              className="tv-search__row"
              style={position}
              onClick={() => onChoose(row)}
              onPointerMove={() => onPoint(row)}
            >
              <Icon aria-hidden />
              <span className="tv-search__label">{row.label}</span>
              <span className={row.studentId ? 'tv-search__hint tv-mono' : 'tv-search__hint'}>{row.hint}</span>
            </button>
          )
        })}
      </div>
    </div>
  )
}
