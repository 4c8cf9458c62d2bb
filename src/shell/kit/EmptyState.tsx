import { Inbox } from 'lucide-react'
import type { ReactNode } from 'react'

export interface EmptyStateProps {
  icon?: ReactNode
  title: ReactNode
  /** What to do next. */
  hint?: ReactNode
  action?: ReactNode
}

export function EmptyState({ icon = <Inbox />, title, hint, action }: EmptyStateProps) {
  return (
    <div className="tv-empty-state">
      <span aria-hidden="true" className="tv-empty-state__icon">
        {icon}
      </span>
      <p className="tv-empty-state__title">{title}</p>
      {hint && <p className="tv-empty-state__hint">{hint}</p>}
      {action && <div className="tv-empty-state__action tv-btn-group">{action}</div>}
    </div>
  )
}
