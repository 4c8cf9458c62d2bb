import { memo, type ReactNode } from 'react'
import { useTextFactor } from '../appearance/textSize.tsx'
import { useMovedRows } from '../kit/lists/useMovedRows.ts'
import { useWindowedRows } from '../kit/lists/useWindowedRows.ts'

interface VirtualizedDirectoryListProps<Item> {
  /** Name of the list for screen readers. */
  label?: string
  items: readonly Item[]
  getKey: (item: Item, index: number) => string
  renderRow: (item: Item, index: number) => ReactNode
  /** Height of every row in pixels, at the usual text size. */
  estimateRowHeight?: number
  overscan?: number
  /** Shown after the last row, such as "Load more". */
  footer?: ReactNode
  className?: string
}

/** A long list that renders only the rows near the visible part. On phones it scrolls with the page. */
export function VirtualizedDirectoryList<Item>({
  label,
  items,
  getKey,
  renderRow,
  estimateRowHeight = 72,
  overscan = 8,
  footer,
  className = '',
}: VirtualizedDirectoryListProps<Item>) {
  const rowHeight = estimateRowHeight * useTextFactor()
  const { first, end, before, after, area } = useWindowedRows({ count: items.length, rowHeight, overscan })
  const list = useMovedRows<HTMLDivElement>(items.map(getKey))

  return (
    <div ref={area} className={`tv-directory ${className}`}>
      <div aria-hidden="true" style={{ blockSize: before }} />
      <div ref={list} role="list" aria-label={label}>
        {items.slice(first, end).map((item, offset) => (
          <KeptRow
            key={getKey(item, first + offset)}
            id={getKey(item, first + offset)}
            item={item}
            index={first + offset}
            height={rowHeight}
            renderRow={renderRow}
          />
        ))}
      </div>
      <div aria-hidden="true" style={{ blockSize: after }} />
      {footer}
    </div>
  )
}

interface RowProps<Item> extends Pick<VirtualizedDirectoryListProps<Item>, 'renderRow'> {
  id: string
  item: Item
  index: number
  height: number
}

function Row<Item>({ id, item, index, height, renderRow }: RowProps<Item>) {
  return (
    <div role="listitem" data-row={id} className="tv-directory__row" style={{ blockSize: height }}>
      {renderRow(item, index)}
    </div>
  )
}

/** A memoised `Row`, so that scrolling renders only the rows that come into view, and not again those that stay. */
const KeptRow = memo(Row) as typeof Row
