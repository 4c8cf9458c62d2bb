import { Link } from '@tanstack/react-router'
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { TavrinAdminLogo } from '../../shell/brand/TavrinAdminLogo.tsx'
import { AuthStepList, stepState } from '../kit/AuthStepList.tsx'
import '../kit/auth-form.css'
import '../kit/auth-page.css'
import './recovery.css'

const RECOVERY_STEPS = {
  forgot_password: [
    { id: 'identify', label: 'Account' },
    { id: 'email_otp', label: 'Email OTP' },
    { id: 'mobile_otp', label: 'Mobile OTP' },
    { id: 'reset', label: 'New Password' },
  ],
  forgot_pin: [
    { id: 'identify', label: 'Verify Login' },
    { id: 'email_otp', label: 'Email OTP' },
    { id: 'mobile_otp', label: 'Mobile OTP' },
    { id: 'reset', label: 'New PIN' },
  ],
}

const PITCHES = {
  forgot_password: {
    heading: 'Reset your password',
    text: 'Verify your identity with OTP, then create a new password.',
  },
  forgot_pin: {
    heading: 'Reset your security PIN',
    text: 'Login to verify your identity, complete OTP verification, then set a new PIN.',
  },
}

interface RecoveryLayoutProps {
  type: keyof typeof RECOVERY_STEPS
  title: string
  subtitle?: string
  children: ReactNode
}

/** Both recovery pages only explain the steps. The reset itself happens on the sign-in page. */
export function RecoveryLayout({ type, title, subtitle, children }: RecoveryLayoutProps) {
  const steps = RECOVERY_STEPS[type]
  const { heading, text } = PITCHES[type]
  return (
    <div className="tv-auth tv-auth--with-aside">
      <aside className="tv-auth__aside tv-aside">
        <div className="tv-aside__brand">
          <TavrinAdminLogo size="sm" alt="" />
          Tavrin Admin
        </div>
        <div className="tv-aside__pitch">
          <h2 className="tv-aside__title">{heading}</h2>
          <p className="tv-aside__body">{text}</p>
        </div>
        <AuthStepList steps={steps} currentIdx={0} contrast />
      </aside>
      <div className="tv-auth__main">
        <header className="tv-auth__header">
          <TavrinAdminLogo size="xs" />
          <BackToLogin label="Back" />
        </header>
        <main className="tv-auth__column tv-recovery__column">
          <div className="tv-auth__wide-back">
            <BackToLogin label="Back to login" />
          </div>
          <div aria-hidden className="tv-recovery__bar">
            {steps.map(({ id }, index) => (
              <span key={id} className={`tv-recovery__segment tv-recovery__segment--${stepState(index, 0)}`} />
            ))}
          </div>
          <section className="tv-auth__card">
            <h1 className="tv-auth__title">{title}</h1>
            {subtitle && <p className="tv-auth__subtitle">{subtitle}</p>}
            <div className="tv-auth__content">{children}</div>
          </section>
        </main>
      </div>
    </div>
  )
}

function BackToLogin({ label }: { label: string }) {
  return (
    <Link to="/login" className="tv-auth__back">
      <ArrowLeft aria-hidden />
      {label}
    </Link>
  )
}
