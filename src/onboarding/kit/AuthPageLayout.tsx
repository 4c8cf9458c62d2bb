import { Link } from '@tanstack/react-router'
import { ArrowLeft, Check } from 'lucide-react'
import type { ReactNode } from 'react'
import { TavrinAdminLogo } from '../../shell/brand/TavrinAdminLogo.tsx'
import { type AuthStep, AuthStepList, stepState } from './AuthStepList.tsx'
import './auth-page.css'
import './auth-form.css'

interface AuthPageLayoutProps {
  title: string
  subtitle?: string
  showBack?: boolean
  backTo?: string
  backLabel?: string
  /** Called by the back button. Without it, the page has a link to `backTo` instead. */
  onBack?: () => void
  backDisabled?: boolean
  footer?: ReactNode
  asideTitle?: string
  asideBody?: string
  steps?: AuthStep[]
  currentStepId?: string
  children: ReactNode
}

export function AuthPageLayout({
  title,
  subtitle,
  footer,
  asideTitle,
  asideBody,
  steps = [],
  currentStepId,
  children,
  ...back
}: AuthPageLayoutProps) {
  const currentIdx = Math.max(
    0,
    steps.findIndex((step) => step.id === currentStepId),
  )
  const hasAside = !!asideTitle || steps.length > 0

  return (
    <div className={`tv-auth ${hasAside ? 'tv-auth--with-aside' : ''}`}>
      {hasAside && (
        <aside className="tv-auth__aside tv-aside">
          <div className="tv-aside__brand">
            <TavrinAdminLogo size="lg" alt="" />
            Tavrin Admin
          </div>
          <div className="tv-aside__pitch">
            <p className="tv-aside__eyebrow">Institute admin</p>
            <h2 className="tv-aside__title">{asideTitle ?? title}</h2>
            {(asideBody ?? subtitle) && <p className="tv-aside__body">{asideBody ?? subtitle}</p>}
          </div>
          <div className="tv-aside__path">
            {steps.length > 0 && (
              <>
                <p className="tv-aside__path-caption">Your path</p>
                <AuthStepList steps={steps} currentIdx={currentIdx} contrast />
              </>
            )}
          </div>
        </aside>
      )}

      <div className="tv-auth__main">
        <header className="tv-auth__header">
          {back.showBack ? <BackControl {...back} /> : <TavrinAdminLogo size="sm" />}
          {steps.length > 0 && (
            <span className="tv-auth__count">
              Step {currentIdx + 1} of {steps.length}
            </span>
          )}
        </header>
        <main className="tv-auth__column">
          {hasAside && back.showBack && (
            <div className="tv-auth__wide-back">
              <BackControl {...back} />
            </div>
          )}
          {steps.length > 0 && <NarrowPath steps={steps} currentIdx={currentIdx} />}
          <section className="tv-auth__card">
            <h1 className="tv-auth__title">{title}</h1>
            {subtitle && <p className="tv-auth__subtitle">{subtitle}</p>}
            <div className="tv-auth__content">{children}</div>
          </section>
          {footer && <div className="tv-auth__footer">{footer}</div>}
        </main>
      </div>
    </div>
  )
}

function BackControl({
  backTo = '/welcome',
  backLabel = 'Back',
  onBack,
  backDisabled,
}: Pick<AuthPageLayoutProps, 'backTo' | 'backLabel' | 'onBack' | 'backDisabled'>) {
  const label = (
    <>
      <ArrowLeft aria-hidden />
      {backLabel}
    </>
  )
  if (!onBack) {
    return (
      <Link to={backTo} className="tv-auth__back">
        {label}
      </Link>
    )
  }
  return (
    <button type="button" className="tv-auth__back" disabled={backDisabled} onClick={onBack}>
      {label}
    </button>
  )
}

/** Progress through the steps on narrow screens, where the aside is hidden. */
function NarrowPath({ steps, currentIdx }: { steps: AuthStep[]; currentIdx: number }) {
  const step = currentIdx + 1
  return (
    <div className="tv-auth__narrow-path">
      <progress
        className="tv-auth__progress"
        aria-label={`Step ${step} of ${steps.length}`}
        max={steps.length}
        value={step}
      />
      <ul className="tv-auth__chips">
        {steps.map(({ id, label }, index) => {
          const state = stepState(index, currentIdx)
          return (
            <li key={id} className={`tv-auth__chip tv-auth__chip--${state}`}>
              {state === 'done' && <Check aria-hidden />}
              {label}
            </li>
          )
        })}
      </ul>
    </div>
  )
}
