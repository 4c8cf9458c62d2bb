import type { ComponentProps } from 'react'

export function TableRow({ className = '', ...rest }: ComponentProps<'tr'>) {
  return <tr {...rest} className={`tv-table-tr ${className}`} />
}
