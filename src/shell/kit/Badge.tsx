import type { ReactNode } from 'react'

/** What a status means. All status badges of the application use these tones. */
export type BadgeTone = 'success' | 'warning' | 'danger' | 'info' | 'neutral'

export interface BadgeProps {
  tone?: BadgeTone
  /** A pulsing dot before the text, for what is happening right now. */
  pulse?: boolean
  children: ReactNode
}

export function Badge({ tone = 'neutral', pulse = false, children }: BadgeProps) {
  return (
    <span className={`tv-badge tv-badge--${tone}`}>
      {pulse && <span aria-hidden="true" className="tv-badge__dot" />}
      {children}
    </span>
  )
}
