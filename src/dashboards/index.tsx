import { Lock } from 'lucide-react'
import { useEffect } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import type { DateKey } from '../core/format/dates.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { scheduleIdleTask } from '../core/timing/idleTask.ts'
import { useSetupChecklist } from '../data/dashboards/setupChecklist.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { PageErrorBoundary } from '../shell/loading/PageErrorBoundary.tsx'
import { reloadApplication } from '../shell/loading/retryPage.ts'
import { useToday } from '../shell/useClock.ts'
import { AcademicYearCallout } from './home/AcademicYearCallout.tsx'
import { AdministratorOverview } from './home/AdministratorOverview.tsx'
import { AttentionProvider } from './home/AttentionProvider.tsx'
import { HomeHero } from './home/HomeHero.tsx'
import { InstituteOverviewPanel } from './home/InstituteOverviewPanel.tsx'
import { NeedsAttentionPanel } from './home/NeedsAttentionPanel.tsx'
import { NotificationsPreviewPanel } from './home/NotificationsPreviewPanel.tsx'
import { QuickActionsCard } from './home/QuickActionsCard.tsx'
import { SetupChecklistHomeCallout } from './home/SetupChecklistHomeCallout.tsx'
import { TodaysBirthdaysPanel } from './home/TodaysBirthdaysPanel.tsx'
import { useOpenPages } from './home/useOpenPages.ts'
import { WhenSeen } from './home/WhenSeen.tsx'
import './home/home.css'

/** Loaded separately, because these panels are below the first screen and include forms. */
const OperationsPanels = lazyPage<{ instituteId: Uuid; today: DateKey }>(
  () => import('./home/HomeOperationsPanels.tsx'),
)

export const component = institutePage({}, function HomePage({ instituteId }) {
  const today = useToday()
  const { state: setup } = useSetupChecklist()
  const openPages = useOpenPages()
  if (openPages.size === 0) return <NothingOpen />
  // Users without access to Home are being redirected to the first page of their menu.
  if (!openPages.has('/')) return null
  return (
    <AppShell>
      <AttentionProvider instituteId={instituteId} today={today}>
        <div className="tv-home">
          <HomeHero instituteId={instituteId} today={today} />
          <SetupChecklistHomeCallout state={setup} />
          {instituteId ? (
            // The key resets all state at midnight, so that no figure of yesterday is shown as today's.
            <InstituteDay key={today} instituteId={instituteId} today={today} />
          ) : (
            <NoInstitute />
          )}
        </div>
      </AttentionProvider>
    </AppShell>
  )
})

function NothingOpen() {
  return (
    <AppShell eyebrow="Intelligence" title="Home">
      <Card>
        <EmptyState
          icon={<Lock />}
          title="No pages are available to your role yet"
          hint="Ask your principal or administrator to add the pages you need under Roles. They will appear here automatically."
        />
      </Card>
    </AppShell>
  )
}

function InstituteDay({ instituteId, today }: { instituteId: Uuid; today: DateKey }) {
  const hasOtherPages = useOpenPages().size > 1
  // Preload while idle, so that the panels are ready when the user scrolls down.
  useEffect(() => scheduleIdleTask(() => void OperationsPanels.preload()?.catch(() => {})), [])
  return (
    <>
      <AcademicYearCallout instituteId={instituteId} />
      <InstituteOverviewPanel instituteId={instituteId} />
      <div className="tv-home__day">
        <NeedsAttentionPanel />
        <div className="tv-home__figures">
          <AdministratorOverview instituteId={instituteId} today={today} />
          <WhenSeen name="birthdays" height="9.5rem">
            <TodaysBirthdaysPanel instituteId={instituteId} today={today} />
          </WhenSeen>
        </div>
      </div>
      <div className="tv-home__board">
        {hasOtherPages && (
          <WhenSeen name="actions" height="16rem" isLight>
            <QuickActionsCard />
          </WhenSeen>
        )}
        <WhenSeen name="notifications" height="29rem" isLight>
          <NotificationsPreviewPanel instituteId={instituteId} />
        </WhenSeen>
      </div>
      <WhenSeen name="operations" height="40rem">
        <PageErrorBoundary path="operations" onRetry={async () => OperationsPanels.preload()?.catch(reloadApplication)}>
          <OperationsPanels instituteId={instituteId} today={today} />
        </PageErrorBoundary>
      </WhenSeen>
    </>
  )
}

/** Shown if no institute is selected, or if the list of institutes is loading or failed to load. */
function NoInstitute() {
  const { status, errorMessage, reload } = useInstituteContext()
  const isKnown = status === 'loading' || status === 'error' || status === 'forbidden'
  return (
    <Card>
      <ListPanel
        list={{ status: isKnown ? status : 'needs_institute', items: [], errorMessage }}
        things="overview counts"
        onRetry={() => void reload()}
        texts={{ needsInstitute: 'Select an institute to load overview counts.' }}
      />
    </Card>
  )
}
