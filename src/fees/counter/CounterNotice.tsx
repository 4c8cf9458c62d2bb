import type { ReactNode } from 'react'
import { Button } from '../../shell/kit/Button.tsx'

interface CounterNoticeProps {
  icon: ReactNode
  children: ReactNode
  /** "Try again" */
  action: string
  busy?: boolean
  onAction: () => void
}

/** Stands by an account whose figures are not the whole truth. */
export function CounterNotice({ icon, children, action, busy, onAction }: CounterNoticeProps) {
  return (
    <div role="status" className="tv-counter-notice">
      {icon}
      <p className="tv-grow">{children}</p>
      <Button type="button" size="sm" loading={busy} onClick={onAction}>
        {action}
      </Button>
    </div>
  )
}
