import type { ReactNode } from 'react'

export interface CardHeaderProps {
  title: ReactNode
  hint?: ReactNode
  action?: ReactNode
}

export function CardHeader({ title, hint, action }: CardHeaderProps) {
  return (
    <div className="tv-card-header">
      <div className="tv-card-header__text">
        <h2 className="tv-card-header__title">{title}</h2>
        {hint && <p className="tv-card-header__hint">{hint}</p>}
      </div>
      {action && <div className="tv-card-header__action tv-btn-group">{action}</div>}
    </div>
  )
}
