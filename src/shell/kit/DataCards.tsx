import { useCallback, useState } from 'react'
import type { DataColumn, DataTableProps } from './DataTable.tsx'
import { openable } from './openable.ts'

const STEP = 40

/** The phone form of a table: one card for each row. More of them are drawn as the reader comes near the end. */
export function DataCards<Row>({ label, rows, columns, rowKey, onOpen, actions }: DataTableProps<Row>) {
  const [limit, setLimit] = useState(STEP)
  const growWhenNear = useCallback((end: HTMLElement | null) => {
    if (!end) return
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && setLimit((drawn) => drawn + STEP), {
      rootMargin: '800px',
    })
    observer.observe(end)
    return () => observer.disconnect()
  }, [])

  const placeOf = (column: DataColumn<Row>, index: number) => column.phone ?? (index === 0 ? 'title' : 'line')
  const at = (place: DataColumn<Row>['phone']) => columns.filter((column, index) => placeOf(column, index) === place)

  return (
    <ul aria-label={label} className="tv-data-cards">
      {rows.slice(0, limit).map((row) => (
        <li key={rowKey(row)}>
          <div {...openable(onOpen && (() => onOpen(row)))} role={onOpen && 'link'} className="tv-data-card">
            <div className="tv-data-card__head">
              <div className="tv-data-card__title">
                {at('title').map((column) => (
                  <div key={column.head}>{column.cell(row)}</div>
                ))}
              </div>
              {at('end').map((column) => (
                <div key={column.head}>{column.cell(row)}</div>
              ))}
              {actions?.(row)}
            </div>
            <dl className="tv-data-card__lines">
              {at('line').map((column) => (
                <div key={column.head} className="tv-data-card__line">
                  <dt>{column.head}</dt>
                  <dd>{column.cell(row)}</dd>
                </div>
              ))}
            </dl>
          </div>
        </li>
      ))}
      {limit < rows.length && <li key={limit} ref={growWhenNear} aria-hidden="true" className="tv-data-cards__end" />}
    </ul>
  )
}
