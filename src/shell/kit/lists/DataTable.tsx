import { Fragment, memo, type ReactNode, useMemo } from 'react'
import { useTextFactor } from '../../textSize.tsx'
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
  /** For codes and figures that are compared down the column. */
  mono?: boolean
  /** Such as "8rem". Columns of a table with `rowHeight` share the width equally unless they name theirs. */
  width?: string
  /** For long texts in the free width: so many rem, or else the rows become cards. */
  least?: number
  /** Heads of neighbours with the same group stand under its name. */
  group?: string
  /** What stands in the last row, which sums the others up and stays in view. */
  total?: ReactNode
  /**
   * Its place on a card, as phones have it. By default the first column is the title, and the others are lines with their heads.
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
  /** What is open under a row, such as a small form. Not for a table with `rowHeight`. */
  below?: (row: Row) => ReactNode
  /**
   * Pixels of one row, and of one card on a phone, at the usual text size. With them only the rows near the window are
   * drawn, however many there are.
   */
  rowHeight?: number
  cardHeight?: number
  /** Of a long list that arrives page by page. */
  pages?: LoadMoreProps['pages']
}

/** So few rows are all drawn, once those in sight are painted: scrolling then draws nothing. */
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
  // The rows in sight come first, the others once those are painted.
  const isPainted = usePainted()
  const isWhole = !rowHeight || (isPainted && rows.length <= FEW_ROWS)
  const overscan = isPainted ? 4 : 0
  const view = useWindowedRows({ count: rows.length, rowHeight: rowHeight ?? 1, overscan, likelyHeight: 640 })
  // An even start keeps the stripes on their rows while scrolling.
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
  // Cells are plain elements: a long list draws many of them while it scrolls.
  return (
    <tr {...openable(onOpen && (() => onOpen(row)))} data-row={row.id} className="tv-table-tr" style={{ height }}>
      {columns.map((column) => (
        <td key={fullHead(column)} className={cellClass(column)}>
          {column.cell(row)}
        </td>
      ))}
      {actions && (
        // A press that misses the small button must not open the row.
        <td className="tv-table-td tv-table-actions" onClick={(event) => event.stopPropagation()}>
          {actions(row)}
        </td>
      )}
    </tr>
  )
}

const cellClass = ({ align = 'left', mono }: Pick<DataColumn<DataRow>, 'align' | 'mono'>) =>
  `tv-table-td tv-table-cell--${align} ${mono ? 'tv-table-td--mono' : ''}`

/** Scrolling draws the rows that come, not those that stay. */
const KeptRow = memo(Row) as typeof Row

const noActions = () => null

/** Stands for the rows that are not drawn. */
function Gap({ height }: { height: number }) {
  return <tr aria-hidden="true" style={{ height }} />
}
