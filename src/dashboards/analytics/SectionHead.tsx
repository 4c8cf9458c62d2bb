/*
 * Lays out a section's title and hint on one side and its controls or badge, passed as children,
 * on the other.
 */
import type { ReactNode } from 'react'

interface SectionHeadProps {
  title: string
  hint: string
  children: ReactNode
}

export function SectionHead({ title, hint, children }: SectionHeadProps) {
  return (
    <div className="tv-row tv-row--between">
      <div className="tv-analytics-head">
        <h2 className="tv-analytics-head__title">{title}</h2>
        <p className="tv-muted tv-text-small">{hint}</p>
      </div>
      {children}
    </div>
  )
}
