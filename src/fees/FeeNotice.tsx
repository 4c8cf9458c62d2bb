import type { ReactNode } from 'react'
import { Button } from '../shell/kit/Button.tsx'
import './fees.css'

interface FeeNoticeProps {
  icon: ReactNode
  children: ReactNode
  /** "Try again" */
  action: string
  busy?: boolean
  onAction: () => void
}

/** Stands by figures that are not the whole truth. */
export function FeeNotice({ icon, children, action, busy, onAction }: FeeNoticeProps) {
  return (
    <div role="status" className="tv-fee-notice">
      {icon}
      <p className="tv-grow">{children}</p>
      <Button type="button" size="sm" loading={busy} onClick={onAction}>
        {action}
      </Button>
    </div>
  )
}
