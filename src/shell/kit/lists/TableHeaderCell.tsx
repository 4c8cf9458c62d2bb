import type { ComponentProps } from 'react'

export type CellAlign = 'left' | 'center' | 'right'

interface TableHeaderCellProps extends Omit<ComponentProps<'th'>, 'align'> {
  align?: CellAlign
}

export function TableHeaderCell({ align = 'left', className = '', ...rest }: TableHeaderCellProps) {
  return <th scope="col" {...rest} className={`tv-table-th tv-table-cell--${align} ${className}`} />
}
