import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { EnrollmentsPanel } from './enrollments/EnrollmentsPanel.tsx'

const SUBTITLE = 'Section rosters · enroll / transfer / status'

function EnrollmentsPage() {
  return (
    <AppShell title="Enrollments" subtitle={SUBTITLE}>
      <ModuleHero eyebrow="Academics" title="Enrollments" subtitle={SUBTITLE} />
      <EnrollmentsPanel />
    </AppShell>
  )
}

export { EnrollmentsPage as component }
