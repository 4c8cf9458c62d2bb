import { Fragment, memo, type ReactNode, useMemo } from 'react'
import { useTextFactor } from '../../appearance/textSize.tsx'
import { usePainted } from '../usePainted.ts'
import { DataCards } from './DataCards.tsx'
import { LoadMore, type LoadMoreProps } from './LoadMore.tsx'
import { openable } from './openable.ts'
import { fullHead, TableHead } from './TableHead.tsx'
import type { CellAlign } from './TableHeaderCell.tsx'
import { TableWrap } from './TableWrap.tsx'
import { TOTALS, totalsOf } from './tableTotals.ts'
import { widthNeeded } from './tableWidth.ts'
import { useCards } from './useCards.ts'
import { useMovedRows } from './useMovedRows.ts'
import { useWindowedRows } from './useWindowedRows.ts'

export interface DataColumn<Row> {
  head: string
  cell: (row: Row) => ReactNode
  align?: CellAlign
  /** Uses a monospaced font, for codes and figures that are compared down the column. */
  mono?: boolean
  /**
   * Width of the column, such as "8rem". In a table with `rowHeight`, columns without a width share the rest equally.
   */
  width?: string
  /**
   * For long texts in a column without a width: its minimum width in rem. If it does not fit, the rows become cards.
   */
  least?: number
  /** Neighbouring columns with the same group get a common header above their own. */
  group?: string
  /** The column holds only buttons, which do not print, so it is left out on paper. */
  buttons?: true
  /** Content of this column in the last row, which holds the totals and stays in view. */
  total?: ReactNode
  /**
   * Place of the column on a card, as shown on phones. By default the first column is the title, and the others are
   * lines with their headers. "badge" is the upper right corner, "plain" a muted line without its header.
   */
  phone?: 'title' | 'badge' | 'plain' | 'line' | 'hidden'
}

export interface DataRow {
  id: string
}

export interface DataTableProps<Row extends DataRow> {
  /** Name of the table for screen readers: "Students". */
  label: string
  rows: readonly Row[]
  columns: readonly DataColumn<Row>[]
  onOpen?: (row: Row) => void
  /** The row's own actions, usually a `RowMenu`. */
  actions?: (row: Row) => ReactNode
  /** What is open under a row, such as a small form. Not for a table with `rowHeight`. */
  below?: (row: Row) => ReactNode
  /**
   * `rowHeight` is the height of a table row, `cardHeight` that of a card on a phone, in pixels at the usual text size.
   * If they are set, only the rows near the window are rendered.
   */
  rowHeight?: number
  cardHeight?: number
  /** Loads further rows at the end of the table, for a long list that is loaded page by page. */
  pages?: LoadMoreProps['pages']
}

/** A table with at most this many rows renders them all soon after the visible ones, which makes scrolling smooth. */
const FEW_ROWS = 40

/** A table or, where it would cut its texts, a list of cards with the same content. */
export function DataTable<Row extends DataRow>(props: DataTableProps<Row>) {
  return useCards(widthNeeded(props)) ? <DataCards {...props} /> : <WideTable {...props} />
}

function WideTable<Row extends DataRow>({
  label,
  rows,
  columns,
  onOpen,
  actions,
  below,
  pages,
  ...props
}: DataTableProps<Row>) {
  const totals = useMemo(() => totalsOf(columns), [columns])
  const textFactor = useTextFactor()
  const rowHeight = props.rowHeight && props.rowHeight * textFactor
  // Render the visible rows first, and the others once those are painted.
  const isPainted = usePainted()
  const isWhole = !rowHeight || (isPainted && rows.length <= FEW_ROWS)
  const overscan = isPainted ? 4 : 0
  const view = useWindowedRows({ count: rows.length, rowHeight: rowHeight ?? 1, overscan, likelyHeight: 640 })
  // Start at an even row, so that the stripes stay on their rows while scrolling.
  const first = isWhole ? 0 : view.first - (view.first % 2)
  const shown = isWhole ? rows : rows.slice(first, view.end)
  const body = useMovedRows<HTMLTableSectionElement>(useMemo(() => rows.map(({ id }) => id), [rows]))

  return (
    <>
      <TableWrap
        aria-label={label}
        role="region"
        className={rowHeight ? 'tv-table-wrap--windowed' : ''}
        ref={isWhole ? undefined : view.area}
      >
        <colgroup>
          {columns.map((column) => (
            <col key={fullHead(column)} style={{ width: column.width }} />
          ))}
          {actions && <col className="tv-table-actions-column" />}
        </colgroup>
        <TableHead columns={columns} hasActions={Boolean(actions)} />
        <tbody ref={body}>
          {rowHeight && <Gap height={first * rowHeight} />}
          {shown.map((row) => {
            const open = below?.(row)
            return (
              <Fragment key={row.id}>
                <KeptRow row={row} columns={columns} onOpen={onOpen} actions={actions} height={rowHeight} />
                {open && (
                  <tr>
                    <td colSpan={columns.length + (actions ? 1 : 0)} className="tv-table-td">
                      {open}
                    </td>
                  </tr>
                )}
              </Fragment>
            )
          })}
          {rowHeight && <Gap height={isWhole ? 0 : view.after} />}
        </tbody>
        {totals && (
          <tfoot>
            <KeptRow row={TOTALS} columns={totals} actions={actions && noActions} height={rowHeight} />
          </tfoot>
        )}
      </TableWrap>
      {pages && <LoadMore pages={pages} />}
    </>
  )
}

interface RowProps<Of extends DataRow> extends Pick<DataTableProps<Of>, 'columns' | 'onOpen' | 'actions'> {
  row: Of
  height: number | undefined
}

function Row<Of extends DataRow>({ row, columns, onOpen, actions, height }: RowProps<Of>) {
  // Plain elements, not components, because scrolling a long list renders many cells.
  return (
    <tr {...openable(onOpen && (() => onOpen(row)))} data-row={row.id} className="tv-table-tr" style={{ height }}>
      {columns.map((column) => (
        <td key={fullHead(column)} className={cellClass(column)}>
          {column.cell(row)}
        </td>
      ))}
      {actions && (
        // A click that just misses the small button must not open the row.
        <td className="tv-table-td tv-table-actions" onClick={(event) => event.stopPropagation()}>
          {actions(row)}
        </td>
      )}
    </tr>
  )
}

const cellClass = ({ align = 'left', mono, buttons }: Pick<DataColumn<DataRow>, 'align' | 'mono' | 'buttons'>) =>
  `tv-table-td tv-table-cell--${align} ${mono ? 'tv-table-td--mono' : ''} ${buttons ? 'tv-table-buttons' : ''}`

/** A memoised `Row`, so that scrolling renders only the rows that come into view, and not again those that stay. */
const KeptRow = memo(Row) as typeof Row

const noActions = () => null

/** Keeps the space of rows that are not rendered. */
function Gap({ height }: { height: number }) {
  return <tr aria-hidden="true" style={{ height }} />
}
