import type { ReactNode } from 'react'
import { Button } from './Button.tsx'

interface CautionNoticeProps {
  icon: ReactNode
  children: ReactNode
  /** "Try again" */
  action: string
  busy?: boolean
  onAction: () => void
}

/** Stands by figures that are not the whole truth. */
export function CautionNotice({ icon, children, action, busy, onAction }: CautionNoticeProps) {
  return (
    <div role="status" className="tv-caution-notice">
      {icon}
      <p className="tv-grow">{children}</p>
      <Button type="button" size="sm" loading={busy} onClick={onAction}>
        {action}
      </Button>
    </div>
  )
}
