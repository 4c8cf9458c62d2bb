import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { useAddressFilters } from '../shell/useAddressFilters.ts'
import { EnrollmentsPanel } from './enrollments/EnrollmentsPanel.tsx'
import { NO_ROSTER_FILTERS } from './enrollments/roster.ts'

const SUBTITLE = 'Section rosters · enroll / transfer / status'

function EnrollmentsPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(NO_ROSTER_FILTERS)
  return (
    <AppShell title="Enrollments" subtitle={SUBTITLE}>
      <ModuleHero eyebrow="Academics" title="Enrollments" subtitle={SUBTITLE} />
      {/* Another institute starts afresh, with no dialog left open over its rows. */}
      <EnrollmentsPanel key={activeInstituteId} {...address} />
    </AppShell>
  )
}

export { EnrollmentsPage as component }
