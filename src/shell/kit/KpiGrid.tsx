import type { ReactNode } from 'react'

interface KpiGridProps {
  /** Number of columns on a wide screen. For three columns at every width, use the class `tv-kpi-grid--3` instead. */
  cols?: 4 | 5 | 6
  className?: string
  children: ReactNode
}

export function KpiGrid({ cols = 4, className = '', children }: KpiGridProps) {
  const columns = cols === 5 || cols === 6 ? `tv-kpi-grid--${cols}` : ''
  return <div className={`tv-kpi-grid ${columns} ${className}`}>{children}</div>
}
