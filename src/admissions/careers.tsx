import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { useCareerJobsQuery, useCareersListQuery } from '../data/admissions/careers.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { CandidatesCard } from './hiring/CandidatesCard.tsx'
import { CareerFigures } from './hiring/CareerFigures.tsx'
import { CAREER_FILTERS } from './hiring/careerFilters.ts'
import { JobsCard } from './hiring/JobsCard.tsx'
import { PortalButton } from './portal/PortalButton.tsx'
import './admissions.css'
import { PageLink } from '../shell/links/PageLink.tsx'

export const component = institutePage(CAREER_FILTERS, function CareersPage(page) {
  const { instituteId } = page
  const applications = useListRows(useCareersListQuery(instituteId))
  const jobs = useListRows(useCareerJobsQuery(instituteId))
  return (
    <AppShell
      eyebrow="Services"
      title={MODULE_LABELS.careers}
      subtitle={`${counted(applications.countText, 'application')} · ${counted(jobs.countText, 'job')}`}
      actions={
        instituteId && (
          <>
            <PortalButton portal="careers" destination="applicants">
              Review applicants
            </PortalButton>
            <PortalButton portal="careers" destination="recruiter" variant="primary">
              Open Careers portal
            </PortalButton>
          </>
        )
      }
    >
      <PageStack>
        <CareerFigures instituteId={instituteId} />
        <CandidatesCard {...page} />
        <JobsCard instituteId={instituteId} />
        {instituteId && (
          <p className="tv-text-small tv-muted">
            After you hire them, manage the record under <PageLink to="/teachers">Teachers</PageLink>.
          </p>
        )}
      </PageStack>
    </AppShell>
  )
})
