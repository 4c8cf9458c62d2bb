import type { ComponentProps } from 'react'
import type { CellAlign } from './TableHeaderCell.tsx'

interface TableCellProps extends Omit<ComponentProps<'td'>, 'align'> {
  align?: CellAlign
  /** For codes and figures that are compared down the column. */
  mono?: boolean
}

export function TableCell({ align = 'left', mono = false, className = '', ...rest }: TableCellProps) {
  return (
    <td {...rest} className={`tv-table-td tv-table-cell--${align} ${mono ? 'tv-table-td--mono' : ''} ${className}`} />
  )
}
