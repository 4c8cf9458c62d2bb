import type { ReactNode } from 'react'

interface KpiGridProps {
  /** Three columns at every width need the class `tv-kpi-grid--3` instead. */
  cols?: 4 | 5 | 6
  className?: string
  children: ReactNode
}

export function KpiGrid({ cols = 4, className = '', children }: KpiGridProps) {
  const columns = cols === 5 || cols === 6 ? `tv-kpi-grid--${cols}` : ''
  return <div className={`tv-kpi-grid ${columns} ${className}`}>{children}</div>
}
