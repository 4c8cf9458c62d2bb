import { Clock } from 'lucide-react'
import { useEffect, useState } from 'react'
import { tryRefreshSupabaseSession } from '../core/auth/hostedSession.ts'
import { fullMoment } from '../core/format/dateFormat.ts'
import { isInstituteTimeZone } from '../core/format/dates.ts'
import { clockError, clockSetting } from '../core/timing/clock.ts'
import { MINUTE_MS } from '../core/timing/durations.ts'
import { Button } from './kit/Button.tsx'
import { useMinute } from './useClock.ts'

/** Tells users whose device has the wrong time or time zone, because other programs go by it too. */
export function ClockStrip() {
  const now = useMinute()
  const aheadBy = clockError()
  const setting = clockSetting()
  const [isDismissed, setIsDismissed] = useState(false)
  const isElsewhere = !isInstituteTimeZone()
  const [firstSetting] = useState(setting)
  const wait = setting === firstSetting ? MINUTE_MS : 0
  // Somebody may have set the clock right, also before this page was opened. A renewed session tells. Wait a minute
  // after the start, when users often reload, because a reload during the renewal would end the session.
  useEffect(() => {
    if (!clockError()) return
    const renewal = setTimeout(() => void tryRefreshSupabaseSession(), wait)
    return () => clearTimeout(renewal)
  }, [setting, wait])
  if (isDismissed || (!aheadBy && !isElsewhere)) return null
  return (
    <div className="tv-status-strip tv-status-strip--warning" role="status" aria-live="polite">
      <Clock className="tv-status-strip__icon" aria-hidden="true" />
      <p className="tv-status-strip__text">
        {isElsewhere ? (
          <>
            <strong>This device is not set to India’s time zone.</strong>{' '}
            <span>These pages show India’s time. Set the time zone, then the clock.</span>
          </>
        ) : (
          <>
            <strong>The clock of this device is wrong.</strong>{' '}
            {/* Screen readers would otherwise read it each minute. */}
            <span aria-live="off">
              It shows {fullMoment(now + aheadBy)}, but it is {fullMoment(now)}. New entries get the right date. Please
              set the clock.
            </span>
          </>
        )}
      </p>
      <Button type="button" size="sm" onClick={() => setIsDismissed(true)}>
        Dismiss
      </Button>
    </div>
  )
}
