import { useState } from 'react'

interface DemoOtpHintProps {
  otp: string
  /** Where a real code would be sent, such as "mobile". */
  channel: string
  onUse?: (otp: string) => void
  compact?: boolean
}

/** Shows the one-time code that a development service includes in its response. Real services never do. */
export function DemoOtpHint({ otp, channel, onUse, compact = false }: DemoOtpHintProps) {
  const [open, setOpen] = useState(!compact)
  const toggle = (
    <button type="button" className="tv-otp-hint__toggle" aria-expanded={open} onClick={() => setOpen(!open)}>
      {compact ? 'Demo OTP: ' : 'Demo mode — view OTP '}
      <span className="tv-muted">{open ? 'hide' : 'show'}</span>
    </button>
  )
  if (compact) {
    return (
      <div className="tv-otp-hint tv-row">
        {toggle}
        {open && <code className="tv-otp-hint__code">{otp}</code>}
      </div>
    )
  }
  return (
    <div className="tv-otp-hint">
      {toggle}
      {open && (
        <div className="tv-otp-hint__panel">
          <p className="tv-muted">In production, a real OTP is sent to your {channel}.</p>
          <p className="tv-row">
            Demo OTP: <code className="tv-otp-hint__code">{otp}</code>
            {onUse && (
              <button type="button" className="tv-link" onClick={() => onUse(otp)}>
                Use this code
              </button>
            )}
          </p>
        </div>
      )}
    </div>
  )
}
