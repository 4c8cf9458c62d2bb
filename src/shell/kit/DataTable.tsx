import { memo, type ReactNode, useDeferredValue } from 'react'
import { useTextFactor } from '../textSize.tsx'
import { DataCards } from './DataCards.tsx'
import { openable } from './openable.ts'
import { TableCell } from './TableCell.tsx'
import { type CellAlign, TableHeaderCell } from './TableHeaderCell.tsx'
import { TableRow } from './TableRow.tsx'
import { TableWrap } from './TableWrap.tsx'
import { usePhone } from './useMediaQuery.ts'
import { useWindowedRows } from './useWindowedRows.ts'

export interface DataColumn<Row> {
  head: string
  cell: (row: Row) => ReactNode
  align?: CellAlign
  mono?: boolean
  /** Such as "8rem". Columns of a table with `rowHeight` share the width equally unless they name theirs. */
  width?: string
  /**
   * Its place on a phone's card. By default the first column is the title, and the others are lines with their heads.
   * "badge" is the upper right corner, "plain" a quiet line without its head.
   */
  phone?: 'title' | 'badge' | 'plain' | 'line' | 'hidden'
}

/** Rows are told apart by their id. */
export interface DataRow {
  id: string
}

export interface DataTableProps<Row extends DataRow> {
  /** What the table lists, read aloud: "Students". */
  label: string
  rows: readonly Row[]
  columns: readonly DataColumn<Row>[]
  onOpen?: (row: Row) => void
  /** The row's own actions, a `RowMenu` as a rule. */
  actions?: (row: Row) => ReactNode
  /**
   * Pixels of one row, and of one card on a phone, at the usual text size. With them only the rows near the window are
   * drawn, however many there are.
   */
  rowHeight?: number
  cardHeight?: number
  /** After the last row: "Load more", for instance. */
  footer?: ReactNode
}

/** A table, and on phones a list of cards with the same content. */
export function DataTable<Row extends DataRow>(props: DataTableProps<Row>) {
  return usePhone() ? <DataCards {...props} /> : <WideTable {...props} />
}

function WideTable<Row extends DataRow>({
  label,
  rows,
  columns,
  onOpen,
  actions,
  footer,
  ...props
}: DataTableProps<Row>) {
  const textFactor = useTextFactor()
  const rowHeight = props.rowHeight && props.rowHeight * textFactor
  // The rows in sight come first, those around them once the first are painted.
  const overscan = useDeferredValue(4, 0)
  const view = useWindowedRows({ count: rows.length, rowHeight: rowHeight ?? 1, overscan, likelyHeight: 640 })
  // An even start keeps the stripes on their rows while scrolling.
  const first = rowHeight ? view.first - (view.first % 2) : 0
  const shown = rowHeight ? rows.slice(first, view.end) : rows

  return (
    <>
      <TableWrap
        aria-label={label}
        role="region"
        className={rowHeight ? 'tv-table-wrap--windowed' : ''}
        {...(rowHeight ? view.area : {})}
      >
        <colgroup>
          {columns.map(({ head, width }) => (
            <col key={head} style={{ width }} />
          ))}
          {actions && <col className="tv-table-actions-column" />}
        </colgroup>
        <thead>
          <tr>
            {columns.map((column) => (
              <TableHeaderCell key={column.head} align={column.align}>
                {column.head}
              </TableHeaderCell>
            ))}
            {actions && (
              <TableHeaderCell className="tv-table-actions">
                <span className="tv-visually-hidden">Actions</span>
              </TableHeaderCell>
            )}
          </tr>
        </thead>
        <tbody>
          {rowHeight && <Gap height={first * rowHeight} />}
          {shown.map((row) => (
            <KeptRow key={row.id} row={row} columns={columns} onOpen={onOpen} actions={actions} height={rowHeight} />
          ))}
          {rowHeight && <Gap height={view.after} />}
        </tbody>
      </TableWrap>
      {footer}
    </>
  )
}

interface RowProps<Of extends DataRow> extends Pick<DataTableProps<Of>, 'columns' | 'onOpen' | 'actions'> {
  row: Of
  height: number | undefined
}

function Row<Of extends DataRow>({ row, columns, onOpen, actions, height }: RowProps<Of>) {
  return (
    <TableRow {...openable(onOpen && (() => onOpen(row)))} data-row={row.id} style={{ height }}>
      {columns.map((column) => (
        <TableCell key={column.head} align={column.align} mono={column.mono}>
          {column.cell(row)}
        </TableCell>
      ))}
      {actions && (
        // A press that misses the small button must not open the row.
        <TableCell className="tv-table-actions" onClick={(event) => event.stopPropagation()}>
          {actions(row)}
        </TableCell>
      )}
    </TableRow>
  )
}

/** Scrolling draws the rows that come, not those that stay. */
const KeptRow = memo(Row) as typeof Row

/** Stands for the rows that are not drawn. */
function Gap({ height }: { height: number }) {
  return <tr aria-hidden="true" style={{ height }} />
}
