import { memo, type ReactNode, useCallback } from 'react'
import { useTextFactor } from '../../appearance/textSize.tsx'
import { VirtualizedDirectoryList } from '../../directory/VirtualizedDirectoryList.tsx'
import { useMediaQuery } from '../useMediaQuery.ts'
import type { DataColumn, DataRow, DataTableProps } from './DataTable.tsx'
import { LoadMore } from './LoadMore.tsx'
import { openable } from './openable.ts'
import { fullHead } from './TableHead.tsx'
import { TOTALS, totalsOf } from './tableTotals.ts'
import { useMovedRows } from './useMovedRows.ts'

/**
 * Narrower than this, at the usual text size, a badge leaves too little room for the title and gets a line of its own.
 */
const TIGHT_PX = 320
/**
 * Extra height of a narrow card: `BADGE_LINE_PX` for the badge on its own line, `SECOND_LINE_PX` for a second line of
 * the values below the title.
 */
const BADGE_LINE_PX = 24
const SECOND_LINE_PX = 18

/** The narrow form of a table: one card for each row. */
export function DataCards<Row extends DataRow>(props: DataTableProps<Row>) {
  const { label, rows, columns, onOpen, actions, below, pages, cardHeight } = props
  const isTight = useMediaQuery(`(width < ${TIGHT_PX * useTextFactor()}px)`)
  const tightLines = BADGE_LINE_PX + (columns.some(({ phone }) => phone === 'plain') ? SECOND_LINE_PX : 0)
  const className = isTight ? 'tv-data-cards tv-data-cards--tight' : 'tv-data-cards'
  const totals = totalsOf(columns)
  const list = useMovedRows<HTMLUListElement>(rows.map(({ id }) => id))
  const footer = (
    <>
      {totals && <DataCard row={TOTALS} columns={totals} />}
      {pages && <LoadMore pages={pages} byItself />}
    </>
  )
  const renderRow = useCallback(
    (row: Row) => <DataCard row={row} columns={columns} onOpen={onOpen} actions={actions} />,
    [columns, onOpen, actions],
  )
  if (cardHeight) {
    return (
      <VirtualizedDirectoryList
        label={label}
        items={rows}
        getKey={({ id }) => id}
        estimateRowHeight={cardHeight + (isTight ? tightLines : 0)}
        renderRow={renderRow}
        overscan={5}
        footer={footer}
        className={className}
      />
    )
  }
  return (
    <>
      <ul ref={list} aria-label={label} className={className}>
        {rows.map((row) => (
          <li key={row.id} data-row={row.id}>
            {renderRow(row)}
            {below?.(row)}
          </li>
        ))}
      </ul>
      {footer}
    </>
  )
}

interface DataCardProps<Row extends DataRow> extends Pick<DataTableProps<Row>, 'columns' | 'onOpen' | 'actions'> {
  row: Row
}

function Card<Row extends DataRow>({ row, columns, onOpen, actions }: DataCardProps<Row>) {
  const at = (place: DataColumn<Row>['phone']) =>
    columns.filter(({ phone }, index) => (phone ?? (index === 0 ? 'title' : 'line')) === place)
  const cells = (place: DataColumn<Row>['phone']): ReactNode[] =>
    at(place).map((column) => <div key={fullHead(column)}>{column.cell(row)}</div>)
  const lines = at('line')

  return (
    <div {...openable(onOpen && (() => onOpen(row)))} role={onOpen && 'link'} className="tv-data-card">
      <div className="tv-data-card__title">{cells('title')}</div>
      <div className="tv-data-card__badge">{cells('badge')}</div>
      {actions && <div className="tv-data-card__actions">{actions(row)}</div>}
      <div className="tv-data-card__more">{cells('plain')}</div>
      {lines.length > 0 && (
        <dl className="tv-data-card__lines">
          {lines.map((column) => (
            <div key={fullHead(column)} className="tv-data-card__line">
              <dt>{fullHead(column)}</dt>
              <dd>{column.cell(row)}</dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  )
}

const DataCard = memo(Card) as typeof Card
