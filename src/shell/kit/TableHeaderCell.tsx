import type { ReactNode } from 'react'

export type CellAlign = 'left' | 'center' | 'right'

export interface TableHeaderCellProps {
  align?: CellAlign
  className?: string
  children?: ReactNode
}

export function TableHeaderCell({ align = 'left', className = '', children }: TableHeaderCellProps) {
  return (
    <th scope="col" className={`tv-table-th tv-table-cell--${align} ${className}`}>
      {children}
    </th>
  )
}
