import { memo } from 'react'
import type { DataColumn, DataRow } from './DataTable.tsx'
import { TableHeaderCell } from './TableHeaderCell.tsx'

/** Full name of a column, for places without the header of its group. */
export const fullHead = ({ group, head }: Pick<DataColumn<DataRow>, 'group' | 'head'>) =>
  group ? `${group}: ${head}` : head

interface TableHeadProps<Row extends DataRow> {
  columns: readonly DataColumn<Row>[]
  hasActions: boolean
}

/** Headers in one line, or in two when some columns have a group. */
function Head<Row extends DataRow>({ columns, hasActions }: TableHeadProps<Row>) {
  const grouped = columns.filter(({ group }) => group)
  const rowSpan = grouped.length > 0 ? 2 : undefined
  return (
    <thead>
      <tr>
        {columns.map((column, index) => {
          const { group, head, align, buttons } = column
          if (!group) {
            return (
              <TableHeaderCell key={head} align={align} rowSpan={rowSpan} className={buttons && 'tv-table-buttons'}>
                {head}
              </TableHeaderCell>
            )
          }
          if (columns[index - 1]?.group === group) return null
          const next = columns.findIndex((other, at) => at > index && other.group !== group)
          const colSpan = (next < 0 ? columns.length : next) - index
          return (
            <TableHeaderCell key={fullHead(column)} align="center" scope="colgroup" colSpan={colSpan}>
              {group}
            </TableHeaderCell>
          )
        })}
        {hasActions && (
          <TableHeaderCell className="tv-table-actions" rowSpan={rowSpan}>
            <span className="tv-visually-hidden">Actions</span>
          </TableHeaderCell>
        )}
      </tr>
      {rowSpan && (
        <tr>
          {grouped.map((column) => (
            <TableHeaderCell key={fullHead(column)} align={column.align}>
              {column.head}
            </TableHeaderCell>
          ))}
        </tr>
      )}
    </thead>
  )
}

/** A memoised `Head`, so that scrolling does not re-render the header. */
export const TableHead = memo(Head) as typeof Head
