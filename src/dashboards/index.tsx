import { Link } from '@tanstack/react-router'
import { Building2, Lock } from 'lucide-react'
import { useSyncExternalStore } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { dateFormat } from '../core/format/dateFormat.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { useVisibleNavigation, visibleNavigation } from '../core/useVisibleNavigation.ts'
import { useSetupChecklist } from '../data/setupChecklist.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { moduleAccentForExactPath } from '../shell/frame/accents.ts'
import { IconChip } from '../shell/frame/IconChip.tsx'
import { InstituteChoice } from '../shell/institute/InstituteChoice.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'
import { SetupChecklistHomeCallout } from './SetupChecklistHomeCallout.tsx'
import './home.css'

const dayFormat = dateFormat('en-IN', { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' })
const readDay = () => dayFormat.format(new Date())

/** Offices leave this page open overnight. */
function followDay(onChange: () => void) {
  const timer = setInterval(onChange, 60_000)
  return () => clearInterval(timer)
}

function HomePage() {
  const { user } = useAuth()
  const day = useSyncExternalStore(followDay, readDay)
  const { status, activeInstitute } = useInstituteContext()
  const sections = visibleNavigation(useVisibleNavigation(user?.accessRoleId), (path) => path !== '/')
  const { state: setup } = useSetupChecklist()
  return (
    <AppShell title={activeInstitute?.name || user?.instituteName || 'Home'} subtitle={day}>
      <div className="tv-home">
        {status === 'needs_selection' && (
          <div className="tv-card">
            <EmptyState icon={<Building2 />} title="Select an institute to continue" action={<InstituteChoice />} />
          </div>
        )}
        <SetupChecklistHomeCallout state={setup} />
        {sections.length === 0 && (
          <EmptyState
            icon={<Lock />}
            title="There are no pages for your role yet"
            hint="Ask an administrator of your institute for access."
          />
        )}
        <div className="tv-home__sections">
          {sections.map(({ label, items }) => (
            <section key={label} className="tv-home__section">
              <h2 className="tv-home__label">{label}</h2>
              <ul className="tv-home__modules">
                {items.map(({ to, label: name, icon }) => (
                  <li key={to}>
                    <Link to={to} className="tv-home__module">
                      <IconChip icon={icon} size="sm" accent={moduleAccentForExactPath(to)} />
                      {name}
                    </Link>
                  </li>
                ))}
              </ul>
            </section>
          ))}
        </div>
      </div>
    </AppShell>
  )
}

export { HomePage as component }
