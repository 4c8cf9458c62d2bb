import type { ReactNode } from 'react'
import { type DriverAppAccount, setDriverAccountStatus } from '../../data/device/driverAccounts.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import './drivers.css'

const BADGES: Record<DriverAppAccount['status'] | 'none', { label: string; tone: BadgeTone }> = {
  active: { label: 'Active', tone: 'success' },
  inactive: { label: 'Inactive', tone: 'warning' },
  none: { label: 'None', tone: 'neutral' },
}

export function AppAccountBadge({ status = 'none' }: { status?: keyof typeof BADGES }) {
  const { label, tone } = BADGES[status]
  return <Badge tone={tone}>{label}</Badge>
}

interface AppAccountProps {
  account: DriverAppAccount | undefined
  /** Shown if the driver has no account yet. */
  children: ReactNode
}

/**
 * The driver's account for the driver app on this device. Its switch takes effect immediately, not when the form is
 * saved.
 */
export function AppAccount({ account, children }: AppAccountProps) {
  const toast = useToast()
  function turn({ adminDriverId, status }: DriverAppAccount) {
    const isOff = status === 'active'
    setDriverAccountStatus(adminDriverId, isOff ? 'inactive' : 'active')
    toast(isOff ? 'Transport account deactivated' : 'Transport account activated', 'success')
  }
  return (
    <section aria-label="Transport app account" className="tv-app-account">
      <h3 className="tv-strong">Transport app account</h3>
      {account ? (
        <>
          <div className="tv-row">
            <span>
              Employee ID: <span className="tv-mono">{account.employeeId}</span>
            </span>
            <span>
              Login mobile: <span className="tv-mono">{account.phoneDigits}</span>
            </span>
            <AppAccountBadge status={account.status} />
            <Button type="button" size="sm" onClick={() => turn(account)}>
              {account.status === 'active' ? 'Deactivate account' : 'Activate account'}
            </Button>
          </div>
          <p className="tv-text-small tv-muted">
            Driver signs in on the Transport app with this mobile (API auth). To block the driver, set the status to
            Inactive and save.
          </p>
        </>
      ) : (
        children
      )}
    </section>
  )
}
