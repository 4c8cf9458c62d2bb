import { Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import {
  activeReadOnlyReasons,
  type PlatformReadOnlyState,
  READ_ONLY_REASONS,
  usePlatformReadOnlyState,
} from '../../core/access/readOnly.ts'
import { useShownPath } from '../frame/routerState.ts'
import { AcademicYearsLink } from '../links/AcademicYearsLink.tsx'

interface ReadOnlyBannerProps {
  state: PlatformReadOnlyState
  className?: string
  actions?: ReactNode
}

export function ReadOnlyBanner({ state, className = '', actions }: ReadOnlyBannerProps) {
  const reasons = activeReadOnlyReasons(state)
  if (reasons.length === 0) return null
  return (
    <section className={`tv-read-only ${className}`} role="status">
      <Lock className="tv-read-only__icon" aria-hidden />
      <div className="tv-read-only__text">
        <h2 className="tv-read-only__heading">Read only</h2>
        <ul>
          {reasons.map((reason) => (
            <li key={reason}>
              <strong>{READ_ONLY_REASONS[reason].title}</strong>{' '}
              {state.academicYearMessage ?? READ_ONLY_REASONS[reason].body}
            </li>
          ))}
        </ul>
      </div>
      {actions}
    </section>
  )
}

/** Shown above a page on which nothing may be changed for now, with a link to the page where that can be fixed. */
export function ReadOnlyNotice() {
  const isThere = useShownPath() === '/academic-management'
  return (
    <ReadOnlyBanner
      state={usePlatformReadOnlyState()}
      className="tv-read-only--above-page"
      actions={!isThere && <AcademicYearsLink variant="primary">Academics</AcademicYearsLink>}
    />
  )
}
