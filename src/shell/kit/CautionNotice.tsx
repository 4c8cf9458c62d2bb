import type { ReactNode } from 'react'
import { Button } from './Button.tsx'

interface CautionNoticeProps {
  icon: ReactNode
  children: ReactNode
  /** Label of the button, such as "Try again". */
  action: string
  busy?: boolean
  onAction: () => void
}

/** Shown next to figures that are incomplete. */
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
