import type { ReactNode } from 'react'
import { formatNumber } from '../../core/format/numbers.ts'

type KpiTone = 'up' | 'down' | 'neutral'

export interface KpiCardProps {
  label: ReactNode
  /** The figure. While it is missing, null or false, the card shows "…". */
  value: ReactNode
  delta?: ReactNode
  tone?: KpiTone
  footer?: ReactNode
  icon?: ReactNode
}

export function KpiCard({ label, value, delta, tone = 'neutral', footer, icon }: KpiCardProps) {
  return (
    <div className="tv-kpi-card">
      <div className="tv-kpi-card__body">
        <div className="tv-kpi-card__head">
          <span className="tv-kpi-card__label">{label}</span>
          {icon && (
            <span aria-hidden="true" className="tv-kpi-card__icon">
              {icon}
            </span>
          )}
        </div>
        <div className="tv-kpi-card__value">
          {typeof value === 'number' && value >= 1000 ? formatNumber(value) : value === false ? '…' : (value ?? '…')}
        </div>
        {delta && <span className={`tv-kpi-card__delta tv-kpi-card__delta--${tone}`}>{delta}</span>}
        {footer && <div className="tv-kpi-card__footer">{footer}</div>}
      </div>
    </div>
  )
}
