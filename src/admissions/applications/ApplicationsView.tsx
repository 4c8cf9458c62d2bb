import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { PageLink } from '../../shell/links/PageLink.tsx'
import { ApplicationFigures } from './ApplicationFigures.tsx'
import { ApplicationsCard } from './ApplicationsCard.tsx'
import { APPLICATION_FILTERS } from './applicationFilters.ts'

export const ApplicationsView = institutePage(APPLICATION_FILTERS, (page) => (
  <PageStack>
    <ApplicationFigures instituteId={page.instituteId} />
    <ApplicationsCard {...page} />
    {page.instituteId && (
      <p className="tv-text-small tv-muted">
        After you add them as a student, manage the record under <PageLink to="/students">Students</PageLink> · parent
        login under <PageLink to="/parents">Parents</PageLink>.
      </p>
    )}
  </PageStack>
))
