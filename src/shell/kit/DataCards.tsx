import { useState } from 'react'
import { Button } from './Button.tsx'
import type { DataColumn, DataTableProps } from './DataTable.tsx'
import { openable } from './openable.ts'

const STEP = 50

/** The phone form of a table: one card for each row, so many at a time that what follows stays in reach. */
export function DataCards<Row>({ label, rows, columns, rowKey, onOpen, actions }: DataTableProps<Row>) {
  const [limit, setLimit] = useState(STEP)

  const placeOf = (column: DataColumn<Row>, index: number) => column.phone ?? (index === 0 ? 'title' : 'line')
  const at = (place: DataColumn<Row>['phone']) => columns.filter((column, index) => placeOf(column, index) === place)

  return (
    <ul aria-label={label} className="tv-data-cards">
      {rows.slice(0, limit).map((row) => (
        <li key={rowKey(row)} data-row={rowKey(row)}>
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
      {limit < rows.length && (
        <li className="tv-data-cards__more">
          <Button type="button" variant="ghost" onClick={() => setLimit(limit + STEP)}>
            Show more ({limit} of {rows.length})
          </Button>
        </li>
      )}
    </ul>
  )
}
