import type { ReactNode } from 'react'
import { Badge } from '../../shell/kit/Badge.tsx'

interface ImportColumnsProps {
  columns: string[]
  required: string[]
  /** Instructions for filling in the columns. */
  children: ReactNode
}

export function ImportColumns({ columns, required, children }: ImportColumnsProps) {
  return (
    <section className="tv-stack">
      <h3 className="tv-strong">Template columns</h3>
      <ul className="tv-import__chips">
        {columns.map((column) => (
          <li key={column}>
            <Badge tone={required.includes(column) ? 'info' : 'neutral'}>{column}</Badge>
          </li>
        ))}
      </ul>
      <div className="tv-import__guide">{children}</div>
    </section>
  )
}
