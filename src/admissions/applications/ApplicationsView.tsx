import { institutePage } from '../../shell/frame/institutePage.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { ApplicationFigures } from './ApplicationFigures.tsx'
import { ApplicationsCard } from './ApplicationsCard.tsx'
import { APPLICATION_FILTERS } from './applicationFilters.ts'

export const component = institutePage(APPLICATION_FILTERS, function ApplicationsView(page) {
  return (
    <PageStack>
      <ApplicationFigures instituteId={page.instituteId} />
      <ApplicationsCard {...page} />
    </PageStack>
  )
})
